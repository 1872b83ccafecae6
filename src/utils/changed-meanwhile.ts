/** The error of a form's field that somebody else has changed, too. Its default value is then theirs. */
export const CHANGED_MEANWHILE = 'changedMeanwhile'
