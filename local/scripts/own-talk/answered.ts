const YES_OR_NO = /^(yes|yeah|yep|a little|no|nope|not really|never)(?:[,.!]+|$)\s*(.*)$/i
const ASKED_FOR =
  /(?:\b(?:do|did|have) you (?:ever |also |still )?(?:have|had|get|feel|felt|notice|noticed)|\b(?:is|are) there|^any)(?: any| an?)? (.+)$/i
const ASKED_WHETHER = /^do you (?!know|think|mean|understand|remember|want)(.+)$/i
const ALLERGIC = /\ballergic to (.+)$/i
const ASKED_VALUE = /\byour ([\w ]+)$/i

/** These say what they are about; shorter answers need their question. */
const WHOLE = /^(?:(?:I|my|it|she|he|they|we|there)\b.*\s\S+\s\S+|\S+(?:\s+\S+){3,})$/i

/** "Do you have any fever?" "No." states: no fever. */
export function answered(question: string, answer: string): string {
  const asked = question.replace(/[?.\s]+$/, '')
  const [, word = '', more = ''] = YES_OR_NO.exec(answer) ?? []
  if (WHOLE.test(word ? more : answer)) return naming(asked, word ? more : answer)
  const isNo = /^n/i.test(word)
  const [, allergen] = ALLERGIC.exec(asked) ?? []
  if (allergen && word) return allergy(isNo, isNo ? allergen : more || allergen)
  const detail = isNo || !more ? '.' : `: ${more}`
  const [, thing] = ASKED_FOR.exec(asked) ?? []
  if (thing && word)
    return `${isNo ? 'No' : 'I have'} ${thing.replaceAll(/\b(or|and) (?:an?|any) /g, '$1 ')}${detail}`
  const [, habit] = ASKED_WHETHER.exec(asked) ?? []
  if (habit && word) return `I ${isNo ? "don't " : ''}${habit}${detail}`
  return /\b(?:medicines?|medications?|allerg\w+)$/i.test(asked) ? answer : `${asked}? ${answer}`
}

function allergy(isNo: boolean, allergen: string): string {
  if (isNo && /^any/i.test(allergen)) return 'No known allergies.'
  return `${isNo ? 'Not allergic' : 'Allergic'} to ${allergen.replace(/^to /i, '')}`
}

/** "Your temperature?" "It was 101." is the temperature's value. */
function naming(asked: string, answer: string): string {
  const [, value] = ASKED_VALUE.exec(asked) ?? []
  return value ? answer.replace(/^it(?='s | is | was )/i, `My ${value}`) : answer
}
