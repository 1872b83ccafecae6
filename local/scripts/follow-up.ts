/*
 * Holds one scripted visit as plain data, from which both the spoken talk and the note about it
 * can be taken. The turns carry the talk with its misheard words left in, and the facts carry note
 * sentences in two languages. `findingsOf` recognises a visit when more than half of a
 * transcript's characters fit its turns, then keeps the facts whose `heard` phrase occurs in what
 * was said. `enhance` works on the text instead, using `misheard` and `uncertain`. Turns, `heard`
 * phrases and misheard spellings therefore have to change together, while the order of the facts
 * is the order of the findings.
 */
import { says, type Consultation } from './consultation.ts'

/**
 * The 0 is the place of the lead in `speakers`, so the order there and the number here belong
 * together. Clinician turns hold both misheard spellings, which have to stay for `enhance` to
 * report them: it lists a substitution only if its `original` occurs in the transcript. The
 * `heard` phrases keep clear of them. 'static hypotension' is found in 'ortho static hypotension'
 * and, after correction, in 'orthostatic hypotension' too, and 'the three weeks since then' leaves
 * out the name of the medicine. A phrase with a misheard word in it would match just one of the
 * two texts.
 */
const clinician = says(0, 'en')
/**
 * The patient's first reply holds `{full}` where the name is spoken. With a name filled in, "It's"
 * before two capitalised words is what `heardName` picks up; the clinician's 'Good morning, come
 * on in' doesn't match, because a lowercase word follows the comma. Replies that echo the
 * clinician need care: 'Below 100 or above 160' lacks the word 'stays', so the advice on when to
 * call counts as heard from the clinician's turn and not from the echo. 'dresser' occurs once in
 * the turns, which matters because `enhance` marks just the first match, as '[?: dresser]'.
 */
const patient = says(1, 'en')

/** Blood pressure three weeks after a higher dose: good in the evening, dizzy in the morning. */
export const followUp: Consultation = {
  name: 'follow-up',
  title: { en: 'Blood pressure follow-up', es: 'Control de la presión arterial' },
  summary: {
    en: 'A follow-up visit about blood pressure, lisinopril, home readings and dizziness on standing.',
    es: 'Una consulta de control sobre la presión arterial, el lisinopril y el mareo al levantarse.',
  },
  patient: { first_name: 'Helen', last_name: 'Marsh' },
  speakers: [
    {
      role: 'lead',
      name: null,
      description: { en: 'Clinician who leads the visit', es: 'Profesional que dirige la consulta' },
    },
    {
      role: 'other',
      name: '{full}',
      description: {
        en: 'Patient, treated for high blood pressure',
        es: 'Paciente en tratamiento por presión arterial alta',
      },
    },
  ],
  turns: [
    clinician(
      'Good morning, come on in and have a seat. Could you confirm your name for me before we start?',
    ),
    patient("Good morning. It's {full}."),
    clinician(
      'Thank you, {first}. Last time we raised your lisinipril from 10 to 20 milligrams. How have the three weeks since then been?',
    ),
    patient('Better on the whole. The headaches I used to get in the afternoon are gone.'),
    clinician('Good to hear. Did you manage to check your blood pressure at home?'),
    patient('Yes, every morning and every evening. I wrote it all down in this little book.'),
    clinician("That's very helpful. So the evenings are around 130 over 80."),
    patient("Yes, the evenings are steady. It's the mornings that worry me."),
    clinician('I see 112 over 66, then 108 over 64. How do you feel at that time of day?'),
    patient(
      'Dizzy, to be honest. When I get out of bed the room sways, and I have to hold on to the dresser.',
    ),
    clinician('How long does that last?'),
    patient("Half a minute, maybe. Then it passes and I'm fine for the rest of the day."),
    clinician('Have you fainted, or had a fall?'),
    patient("No, I haven't fallen. I sit back down when it starts."),
    clinician("That's exactly right. Any chest pain, palpitations or shortness of breath?"),
    patient('No, none of that.'),
    clinician('And a dry cough, or any swelling, since the dose went up?'),
    patient('No cough and no swelling.'),
    clinician('When do you take your tablets?'),
    patient('Both together, right before bed. The lisinopril and the little water pill.'),
    clinician(
      'The water pill is hydrochlorothiazide, 12.5 milligrams. Taking both at night may be part of the trouble. How much do you drink in a day?',
    ),
    patient("Not a lot. Three or four glasses. If I drink more, I'm up all night."),
    clinician('I understand. Do you take anything else, even things you buy without a prescription?'),
    patient('Ibuprofen for my knee. Most days, since the garden got busy.'),
    clinician(
      "I'm glad you told me. Ibuprofen can push your blood pressure up, and together with these two tablets it's hard on the kidneys.",
    ),
    patient('Oh. I never knew that.'),
    clinician(
      'Acetaminophen is safer for you, up to 3 grams a day. And are you still allergic to penicillin?',
    ),
    patient('Yes, it gave me a rash years ago.'),
    clinician("Let me measure you sitting down first. That's 128 over 76, and your pulse is 72 and regular."),
    patient('Is that good?'),
    clinician("It's right where we want it. Now please stand up, and I'll measure again after a minute."),
    patient('There it is again. I feel a little lightheaded.'),
    clinician(
      "Hold on to my arm. Standing, it's 106 over 68, with a pulse of 84. It drops by about 20 points when you stand. That's called ortho static hypotension.",
    ),
    patient('Is it dangerous?'),
    clinician(
      "The risk is a fall, so we'll deal with it today. Your heart and lungs sound normal, and your ankles aren't swollen.",
    ),
    patient('So what do we do?'),
    clinician(
      'First, we stop the water pill. You keep the lisinopril at 20 milligrams, but take it in the morning, with breakfast.',
    ),
    patient('No more water pill, and the lisinopril with breakfast.'),
    clinician(
      'Second, drink six to eight glasses a day, most of them before dinner. And sit on the edge of the bed for a minute before you stand up.',
    ),
    patient('I can do that.'),
    clinician("Third, I'd like a blood test today for your kidneys, sodium and potassium."),
    patient('All right. Should I go on measuring at home?'),
    clinician(
      'Yes, morning and evening, and bring the book. Call us the same day if you faint or fall, or if the upper number stays below 100 or above 160.',
    ),
    patient("Below 100 or above 160. I'll write that down."),
    clinician("Then I'll see you again in two weeks. Do you have any other questions?"),
    patient('No, that was everything. Thank you very much.'),
  ],
  facts: [
    {
      topic: 'reason',
      heard: 'the three weeks since then',
      en: 'Follow-up of hypertension, three weeks after lisinopril was raised from 10 to 20 mg daily.',
      es: 'Control de hipertensión arterial, tres semanas después de aumentar el lisinopril de 10 a 20 mg al día.',
    },
    {
      topic: 'story',
      heard: 'headaches I used to get in the afternoon are gone',
      en: '{first} reports feeling better on the whole; the afternoon headaches have gone.',
      es: '{first} refiere mejoría general; las cefaleas de la tarde han desaparecido.',
    },
    {
      topic: 'story',
      heard: '108 over 64',
      en: 'Home readings are about 130/80 mmHg in the evening and as low as 108/64 mmHg in the morning.',
      es: 'Las lecturas en casa rondan 130/80 mmHg por la noche y bajan hasta 108/64 mmHg por la mañana.',
    },
    {
      topic: 'story',
      heard: 'Half a minute, maybe',
      en: 'Dizzy for about half a minute on getting out of bed, needing to hold on to furniture; well for the rest of the day.',
      es: 'Mareo de medio minuto al levantarse de la cama, con necesidad de apoyarse en un mueble; bien el resto del día.',
    },
    {
      topic: 'review',
      heard: "I haven't fallen",
      en: 'No falls or fainting.',
      es: 'Sin caídas ni desmayos.',
    },
    {
      topic: 'review',
      heard: 'none of that',
      en: 'Denies chest pain, palpitations and shortness of breath.',
      es: 'Niega dolor torácico, palpitaciones y falta de aire.',
    },
    {
      topic: 'review',
      heard: 'No cough and no swelling',
      en: 'No cough or swelling since the dose was raised.',
      es: 'Sin tos ni hinchazón desde el aumento de la dosis.',
    },
    {
      topic: 'medicines',
      heard: 'hydrochlorothiazide, 12.5 milligrams',
      en: 'Lisinopril 20 mg and hydrochlorothiazide 12.5 mg, both taken at bedtime.',
      es: 'Lisinopril 20 mg e hidroclorotiazida 12.5 mg, ambos al acostarse.',
    },
    {
      topic: 'medicines',
      heard: 'Most days, since the garden',
      en: 'Ibuprofen without prescription on most days, for knee pain.',
      es: 'Ibuprofeno sin receta casi a diario, por dolor de rodilla.',
    },
    {
      topic: 'allergies',
      heard: 'it gave me a rash',
      en: 'Allergic to penicillin (rash).',
      es: 'Alergia a la penicilina (erupción cutánea).',
    },
    {
      topic: 'habits',
      heard: 'Three or four glasses',
      en: 'Drinks only three to four glasses a day, to avoid getting up at night.',
      es: 'Bebe solo tres o cuatro vasos al día, para no levantarse de noche.',
    },
    {
      topic: 'examination',
      heard: 'your pulse is 72 and regular',
      en: 'Seated: blood pressure 128/76 mmHg, pulse 72, regular.',
      es: 'En sedestación: presión arterial 128/76 mmHg, pulso 72, regular.',
    },
    {
      topic: 'examination',
      heard: 'with a pulse of 84',
      en: 'Standing for one minute: blood pressure 106/68 mmHg, pulse 84, with lightheadedness.',
      es: 'Tras un minuto de pie: presión arterial 106/68 mmHg, pulso 84, con sensación de mareo.',
    },
    {
      topic: 'examination',
      heard: "your ankles aren't swollen",
      en: 'Heart and lungs normal on auscultation. No ankle edema.',
      es: 'Auscultación cardiaca y pulmonar normal. Sin edema de tobillos.',
    },
    {
      topic: 'assessment',
      heard: "It's right where we want it",
      en: 'Hypertension, at goal when seated.',
      es: 'Hipertensión arterial, en objetivo en sedestación.',
    },
    {
      topic: 'assessment',
      heard: 'static hypotension',
      en: 'Orthostatic hypotension, likely from the diuretic, low fluid intake and taking both tablets at bedtime.',
      es: 'Hipotensión ortostática, probablemente por el diurético, la baja ingesta de líquidos y la toma de ambos comprimidos al acostarse.',
    },
    {
      topic: 'assessment',
      heard: 'hard on the kidneys',
      en: 'Regular ibuprofen together with an ACE inhibitor and a diuretic: raised risk of kidney injury.',
      es: 'Ibuprofeno habitual junto con un IECA y un diurético: mayor riesgo de daño renal.',
    },
    {
      topic: 'plan',
      heard: 'take it in the morning, with breakfast',
      en: 'Stop hydrochlorothiazide. Continue lisinopril 20 mg, now in the morning with breakfast.',
      es: 'Suspender hidroclorotiazida. Continuar lisinopril 20 mg, ahora por la mañana con el desayuno.',
    },
    {
      topic: 'plan',
      heard: 'Acetaminophen is safer for you',
      en: 'Replace ibuprofen with acetaminophen, up to 3 g a day.',
      es: 'Sustituir el ibuprofeno por paracetamol, hasta 3 g al día.',
    },
    {
      topic: 'plan',
      heard: 'sit on the edge of the bed for a minute',
      en: 'Six to eight glasses of fluid a day, most of it before dinner. Sit on the edge of the bed for a minute before standing.',
      es: 'De seis a ocho vasos de líquido al día, la mayoría antes de la cena. Sentarse un minuto al borde de la cama antes de ponerse de pie.',
    },
    {
      topic: 'plan',
      heard: 'sodium and potassium',
      en: 'Creatinine, sodium and potassium today.',
      es: 'Creatinina, sodio y potasio hoy.',
    },
    {
      topic: 'next',
      heard: 'stays below 100 or above 160',
      en: 'Home readings morning and evening. Call the same day after a faint or fall, or if the systolic pressure stays below 100 or above 160 mmHg.',
      es: 'Lecturas en casa por la mañana y por la noche. Llamar el mismo día en caso de desmayo o caída, o si la presión sistólica se mantiene por debajo de 100 o por encima de 160 mmHg.',
    },
    {
      topic: 'next',
      heard: 'see you again in two weeks',
      en: 'Return visit in two weeks.',
      es: 'Nueva consulta en dos semanas.',
    },
  ],
  misheard: [
    { original: 'lisinipril', corregido: 'lisinopril', motivo: 'Name of the medicine' },
    { original: 'ortho static', corregido: 'orthostatic', motivo: 'Clinical term' },
  ],
  uncertain: 'dresser',
}
