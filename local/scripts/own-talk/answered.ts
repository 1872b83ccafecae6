const YES_OR_NO = /^(yes|yeah|yep|a little|no|nope|not really|never)(?:[,.!]+|$)\s*(.*)$/i
const ASKED_FOR =
  /(?:\b(?:do|did|have) you (?:ever |also |still )?(?:have|had|get|feel|felt|notice|noticed)|\b(?:is|are) there|^any)(?: any| an?)? (.+)$/i
const ASKED_WHETHER = /^do you (?!know|think|mean|understand|remember|want)(.+)$/i
const ALLERGIC_TO_ANY = /\ballergic to any/i
const ALLERGIC = /\ballergic to (.+)$/i
const ASKED_VALUE = /\byour ([\w ]+)$/i

/** What was asked for says nothing that the heading doesn't. */
const NAMED = /\b(?:medicines?|medications?|allerg\w+)$/i
/** "No, I don't." */
const REPEATED =
  /^(?:(?:I|it|there)(?: \w+n't|'m not| am not| never| do| am| have| did)|never|none|not at all|nothing like that|that's (?:fine|okay|good))\.?$/i

/** These say what they are about; shorter answers need their question. */
const WHOLE =
  /^(?!(?:that I|because|since|to|for|when|about|around|maybe|like|only|just)\b)(?:(?:I|my|it|she|he|they|we|there)\b.*\s\S+\s\S+|\S+(?:\s+\S+){3,})$/i

/** "Do you have any fever?" "No." states: no fever. */
export function answered(question: string, answer: string): string {
  const asked = question.replace(/[?.\s]+$/, '')
  const [, word, more = ''] = YES_OR_NO.exec(answer) ?? []
  if (!word) return WHOLE.test(answer) || NAMED.test(asked) ? naming(asked, answer) : `${asked}? ${answer}`
  const isNo = /^n/i.test(word)
  const detail = REPEATED.test(more) ? '' : more.replace(/^(?:but|and) /i, '')
  // Who says yes goes on with the same.
  if (!isNo && WHOLE.test(detail)) return naming(asked, detail)
  if (!isNo && detail && ALLERGIC_TO_ANY.test(asked)) return `Allergic to ${detail.replace(/^to /i, '')}`
  const stated = statementOf(asked, isNo)
  if (!stated) return `${asked}? ${answer}`
  if (!detail) return `${stated}.`
  return isNo ? `${stated}. ${detail}` : `${stated}: ${detail}`
}

/** What a yes or a no to this question says; undefined when it is not so simple. */
function statementOf(asked: string, isNo: boolean): string | undefined {
  if (isNo && ALLERGIC_TO_ANY.test(asked)) return 'No known allergies'
  const [, allergen] = ALLERGIC.exec(asked) ?? []
  if (allergen) return `${isNo ? 'Not allergic' : 'Allergic'} to ${allergen}`
  const [, thing] = ASKED_FOR.exec(asked) ?? []
  if (thing) return `${isNo ? 'No' : 'I have'} ${thing.replaceAll(/\b(or|and) (?:an?|any) /g, '$1 ')}`
  const [, habit] = ASKED_WHETHER.exec(asked) ?? []
  return habit && `I ${isNo ? "don't " : ''}${habit}`
}

/** "Your temperature?" "It was 101." is the temperature's value. */
function naming(asked: string, answer: string): string {
  const [, value] = ASKED_VALUE.exec(asked) ?? []
  return value ? answer.replace(/^it(?='s | is | was )/i, `My ${value}`) : answer
}
