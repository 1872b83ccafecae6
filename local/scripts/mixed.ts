/*
 * Scripts a visit in two languages with three speakers, where a question often passes from the
 * clinician through the daughter to the patient and the answer comes back the same way. The note
 * hangs on the English half: the `heard` phrases are all English, so a Spanish turn alone yields
 * none of these facts. 'Solo cuando subo las escaleras' leaves the breathlessness out until the
 * daughter says 'Only on the stairs'. The facts still hold their text in both languages, so the
 * note can be written in either. Rewording an English turn means checking the phrases that quote
 * it.
 */
import { says, type Consultation } from './consultation.ts'

const clinician = says(0, 'en')
/**
 * What the daughter tells the clinician. The facts from the reason to the habits quote these
 * turns, so they carry the patient's history into the note. One turn can feed several facts: the
 * one on medicines gives 'for her blood pressure, 5 milligrams' and, separately, 'and no
 * allergies', and losing one phrase leaves the other fact in place. The first of them starts just
 * after 'Amlodapine', so it is found whether or not `enhance` has put 'Amlodipine' there. 'looser'
 * is also said here, once, and becomes '[?: looser]' in the enhanced transcript.
 */
const daughter = says(1, 'en')
/**
 * The same person as `daughter`, hence the same 1, but speaking to her mother. The language
 * belongs to the turn and not to the speaker, so a line has to go through the function that fits
 * its words. These turns feed no fact, yet they count when `findingsOf` recognises the visit. A
 * transcript line that lies inside a turn counts in full; a line that joins several turns counts
 * only the longest one it holds. Turns of 40 and 60 characters run together with a space give 60
 * of 101, which is still more than half.
 */
const daughterInSpanish = says(1, 'es')
const patient = says(2, 'es')

/** A cough for three weeks, told in Spanish and translated by the patient's daughter. */
export const mixed: Consultation = {
  name: 'mixed',
  title: { en: 'Persistent cough', es: 'Tos persistente' },
  summary: {
    en: 'A visit about a cough of three weeks, tuberculosis, sputum samples and a chest X-ray, partly in Spanish.',
    es: 'Una consulta por tos de tres semanas, tuberculosis, muestras de flema y radiografía de tórax, en parte en inglés.',
  },
  patient: { first_name: 'Bao', last_name: 'Tran' },
  speakers: [
    {
      role: 'lead',
      name: null,
      description: { en: 'Clinician who leads the visit', es: 'Profesional que dirige la consulta' },
    },
    {
      role: 'other',
      name: 'Linh',
      description: { en: "Patient's daughter, translates", es: 'Hija de la paciente, traduce' },
    },
    {
      role: 'other',
      name: '{full}',
      description: { en: 'Patient, speaks Spanish', es: 'Paciente, habla español' },
    },
  ],
  turns: [
    clinician('Good afternoon, {full}. Who did you bring with you today?'),
    daughter(
      "Hi, I'm Linh, her daughter. My mother lived in Lima for 40 years, so Spanish is easiest for her. I can translate.",
    ),
    clinician('Thank you, Linh. What brings you both in?'),
    daughterInSpanish('Mamá, cuéntale qué tienes.'),
    patient('Es esta tos. Ya llevo tres semanas y no se me quita.'),
    daughter("It's the cough. She has had it for three weeks and it won't go away."),
    clinician('Is it a dry cough, or does she bring anything up?'),
    daughterInSpanish('¿Es seca o sacas flema?'),
    patient('Saco flema, sobre todo en la mañana. Es amarilla.'),
    daughter("She brings up phlegm, mostly in the morning. It's yellow."),
    clinician('Has she seen any blood in it?'),
    daughterInSpanish('¿Has visto sangre?'),
    patient('No, sangre no.'),
    daughter('No blood.'),
    clinician('Any fever, night sweats or weight loss?'),
    daughterInSpanish('¿Has tenido fiebre? ¿Sudas de noche? ¿Has bajado de peso?'),
    patient('Fiebre no sé. Sudo de noche, y la ropa me queda más floja.'),
    daughter("She isn't sure about fever. She does sweat at night, and her clothes have become looser."),
    clinician('That matters, thank you. Is she short of breath?'),
    patient('Solo cuando subo las escaleras.'),
    daughter('Only on the stairs.'),
    clinician('Has she ever smoked? And did anyone in the family have tuber colosis?'),
    daughterInSpanish('¿Fumaste alguna vez? ¿Alguien en la familia tuvo tuberculosis?'),
    patient('Nunca fumé. Mi hermano tuvo tuberculosis cuando vivíamos juntos en Lima.'),
    daughter("She never smoked. Her brother had tuberculosis when they lived together. I didn't know that."),
    clinician('Thank you for asking her. Which medicines does she take?'),
    daughter('Amlodapine for her blood pressure, 5 milligrams. Nothing else, and no allergies.'),
    clinician(
      "I'd like her to put on this mask, and then I'll listen to her chest. Her temperature is 99.7 and her oxygen is 96 percent.",
    ),
    daughterInSpanish('Ponte la mascarilla y respira hondo, mamá.'),
    patient('¿Así está bien?'),
    clinician('I hear crackles over the top of the right lung. The left side is clear.'),
    daughter('Is it pneumonia?'),
    clinician(
      "It could be. But with the night sweats, the weight loss and her brother's illness, I also have to rule out tuberculosis.",
    ),
    daughterInSpanish('Puede ser una neumonía, pero también quieren descartar tuberculosis.'),
    patient('¿Es grave?'),
    daughter("She's asking whether it's serious."),
    clinician(
      'We can treat both. She gets a chest X-ray today, and we need three samples of phlegm, one of them first thing in the morning.',
    ),
    daughterInSpanish('Hoy te hacen una radiografía del pecho, y tienes que dejar tres muestras de flema.'),
    patient('Está bien. ¿Y mis nietos?'),
    daughter('She wants to know about her grandchildren.'),
    clinician(
      'Please, no visitors until we have the results. She should stay at home and keep the windows open.',
    ),
    daughterInSpanish('Sin visitas por ahora, mamá, y te quedas en casa.'),
    clinician('If she coughs up blood, or breathing gets harder, go to the emergency room right away.'),
    daughter('We will. When do we hear from you?'),
    clinician("I'll call you tomorrow about the X-ray, and I'd like to see her again in one week."),
    daughterInSpanish('Mañana nos llaman, y volvemos en una semana.'),
    patient('Muchas gracias.'),
  ],
  facts: [
    {
      topic: 'reason',
      heard: 'had it for three weeks',
      en: 'Cough for three weeks. History taken in Spanish, translated by the daughter.',
      es: 'Tos de tres semanas. Anamnesis en español, traducida por la hija.',
    },
    {
      topic: 'story',
      heard: 'No blood',
      en: '{first} reports a cough with yellow phlegm, mostly in the morning, without blood.',
      es: '{first} refiere tos con flema amarilla, sobre todo por la mañana, sin sangre.',
    },
    {
      topic: 'story',
      heard: 'her clothes have become looser',
      en: 'Night sweats and some weight loss (clothes have become looser). Fever uncertain.',
      es: 'Sudoración nocturna y pérdida de peso (la ropa le queda más floja). Fiebre dudosa.',
    },
    {
      topic: 'review',
      heard: 'Only on the stairs',
      en: 'Short of breath only on climbing stairs.',
      es: 'Falta de aire solo al subir escaleras.',
    },
    {
      topic: 'past',
      heard: 'Her brother had tuberculosis',
      en: 'Household contact with tuberculosis in the past (brother).',
      es: 'Contacto domiciliario previo con tuberculosis (hermano).',
    },
    {
      topic: 'medicines',
      heard: 'for her blood pressure, 5 milligrams',
      en: 'Amlodipine 5 mg daily.',
      es: 'Amlodipino 5 mg al día.',
    },
    {
      topic: 'allergies',
      heard: 'and no allergies',
      en: 'No known allergies.',
      es: 'Sin alergias conocidas.',
    },
    {
      topic: 'habits',
      heard: 'She never smoked',
      en: 'Never smoked.',
      es: 'Nunca ha fumado.',
    },
    {
      topic: 'habits',
      heard: 'lived in Lima for 40 years',
      en: 'Lived in Lima for 40 years.',
      es: 'Vivió 40 años en Lima.',
    },
    {
      topic: 'examination',
      heard: 'her oxygen is 96 percent',
      en: 'Temperature 99.7 °F (37.6 °C), oxygen saturation 96% on room air.',
      es: 'Temperatura 37.6 °C, saturación de oxígeno 96 % con aire ambiente.',
    },
    {
      topic: 'examination',
      heard: 'The left side is clear',
      en: 'Crackles over the right upper lung; left lung clear.',
      es: 'Crepitantes en el campo pulmonar superior derecho; pulmón izquierdo limpio.',
    },
    {
      topic: 'assessment',
      heard: 'rule out tuberculosis',
      en: 'Subacute cough with constitutional symptoms and right upper lung findings: pulmonary tuberculosis to be excluded; pneumonia possible.',
      es: 'Tos subaguda con síntomas generales y hallazgos en el campo superior derecho: descartar tuberculosis pulmonar; posible neumonía.',
    },
    {
      topic: 'plan',
      heard: 'She gets a chest X-ray today',
      en: 'Chest X-ray today.',
      es: 'Radiografía de tórax hoy.',
    },
    {
      topic: 'plan',
      heard: 'one of them first thing in the morning',
      en: 'Three sputum samples for acid-fast bacilli, one of them early in the morning.',
      es: 'Tres muestras de esputo para bacilos ácido-alcohol resistentes, una de ellas a primera hora.',
    },
    {
      topic: 'plan',
      heard: 'keep the windows open',
      en: 'Mask, stay at home, no visitors and open windows until the results are known.',
      es: 'Mascarilla, permanecer en casa, sin visitas y con ventanas abiertas hasta tener los resultados.',
    },
    {
      topic: 'next',
      heard: 'go to the emergency room right away',
      en: 'Emergency room if coughing up blood or if breathing becomes harder.',
      es: 'Acudir a urgencias si hay sangre al toser o mayor dificultad para respirar.',
    },
    {
      topic: 'next',
      heard: 'see her again in one week',
      en: 'Call tomorrow with the X-ray result; return visit in one week.',
      es: 'Llamada mañana con el resultado de la radiografía; nueva consulta en una semana.',
    },
  ],
  misheard: [
    { original: 'tuber colosis', corregido: 'tuberculosis', motivo: 'Clinical term' },
    { original: 'Amlodapine', corregido: 'Amlodipine', motivo: 'Name of the medicine' },
  ],
  uncertain: 'looser',
}
