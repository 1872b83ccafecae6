import { says, type Consultation } from './consultation.ts'

const clinician = says(0, 'en')
const patient = says(1, 'en')

/** A therapy session about sleep and worry, with two exercises agreed at the end. */
export const therapy: Consultation = {
  name: 'therapy',
  title: { en: 'Sleep and worry', es: 'Sueño y preocupación' },
  summary: {
    en: 'A therapy session about lying awake, worry about work, and two exercises to practice.',
    es: 'Una sesión de terapia sobre el insomnio, la preocupación por el trabajo y dos ejercicios para practicar.',
  },
  patient: { first_name: 'Aisha', last_name: 'Rahman' },
  speakers: [
    {
      role: 'lead',
      name: null,
      description: { en: 'Clinician who leads the session', es: 'Profesional que dirige la sesión' },
    },
    {
      role: 'other',
      name: '{full}',
      description: { en: 'Client, sleeps badly and worries', es: 'Paciente con mal sueño y preocupación' },
    },
  ],
  turns: [
    clinician("Hello, {first}. It's good to see you. What would you like to spend our time on today?"),
    patient("My sleep, I think. It's been bad again since the beginning of the month."),
    clinician('What does a bad night look like?'),
    patient("I go to bed at 11 and I'm exhausted. And then I lie there until 1 or 2 with my head spinning."),
    clinician('What is your head busy with?'),
    patient('Work, mostly. We got a new manager, and I keep going over everything I said in the meetings.'),
    clinician('So the day gets played again, and you look for mistakes.'),
    patient("Exactly. And then I start to worry that I'll be tired the next day, and that makes it worse."),
    clinician('The worry about sleep becomes one more reason to lie awake.'),
    patient("Yes. It's like a room with no door."),
    clinician("That's a strong picture. How many nights a week are like that?"),
    patient('Four, maybe five.'),
    clinician('And in the daytime, how do you notice it?'),
    patient("I'm irritable with my partner. I had three coffees before noon yesterday."),
    clinician('Any alcohol, or anything else to help you fall asleep?'),
    patient('A glass of wine on Fridays. No pills.'),
    clinician('How has your mood been, apart from the tiredness?'),
    patient(
      'Flat some days, but I still enjoy things. I went swimming with my sister on Sunday and it was lovely.',
    ),
    clinician(
      'I ask everyone this when sleep is poor. Have you had any thoughts of harming yourself, or that life is not worth living?',
    ),
    patient('No, nothing like that.'),
    clinician(
      "Thank you for telling me. Your score on the anxiety questionnaire is 11 today. It was 14 when we started, so that's moving in the right direction.",
    ),
    patient("Really? It doesn't feel like it at 2 in the morning."),
    clinician('At 2 in the morning very little feels like progress. What has helped, even a bit?'),
    patient("Writing things down. When it's on paper, I don't have to hold on to it."),
    clinician("Let's build on that. There's an exercise called worry time. Would you like to try it?"),
    patient('What would I do?'),
    clinician(
      'Every day at 6 you sit down for 15 minutes with your notebook and write down every worry. Next to each one you put a next step, or the words not mine to solve.',
    ),
    patient('And when a worry comes at night?'),
    clinician('Then you tell it that it has an appointment tomorrow at 6.'),
    patient('I like that. I can be quite strict with appointments.'),
    clinician(
      'The second exercise is about the bed. If you are awake for about 20 minutes, you get up, sit somewhere with dim light and do something dull. You only go back when you feel sleepy.',
    ),
    patient('Get up? I always thought I should stay and rest.'),
    clinician(
      "Most people do. But the bed learns that it's a place for thinking. We call this stimulous control, and we want the bed to mean sleep again.",
    ),
    patient('That makes sense. I could read the manual of the washing machine.'),
    clinician(
      'Perfect. And could you keep the coffee to the morning, and get up at the same time every day?',
    ),
    patient('Half past 6, also on weekends? All right, for two weeks.'),
    clinician('What could get in the way?'),
    patient('The phone. If I pick it up at night, I end up reading my emails.'),
    clinician('Where could the phone sleep?'),
    patient('In the kitchen. I still have an old alarm clock.'),
    clinician('So what are you taking home today?'),
    patient('Worry time at 6, out of bed after 20 minutes, and the phone sleeps in the kitchen.'),
    clinician("Beautifully put. Write a short sleep dairy, and we'll look at it together in two weeks."),
    patient('I will. I feel a little lighter already. Thank you.'),
  ],
  facts: [
    {
      topic: 'reason',
      heard: "It's been bad again since the beginning of the month",
      en: 'Poor sleep since the beginning of the month.',
      es: 'Mal sueño desde principios de mes.',
    },
    {
      topic: 'story',
      heard: 'Four, maybe five',
      en: '{first} reports lying awake from 11 until 1 or 2 with racing thoughts, four to five nights a week.',
      es: '{first} refiere permanecer en vela desde las 11 hasta la 1 o las 2 con pensamientos acelerados, cuatro o cinco noches por semana.',
    },
    {
      topic: 'story',
      heard: 'We got a new manager',
      en: 'Goes over meetings at work in search of mistakes since a new manager started.',
      es: 'Repasa las reuniones de trabajo en busca de errores desde la llegada de una nueva jefatura.',
    },
    {
      topic: 'story',
      heard: "worry that I'll be tired the next day",
      en: 'Worry about being tired the next day prolongs the wakefulness: "like a room with no door".',
      es: 'La preocupación por el cansancio del día siguiente prolonga el insomnio: "como una habitación sin puerta".',
    },
    {
      topic: 'review',
      heard: 'I went swimming with my sister',
      en: 'Mood flat on some days; still enjoys activities, such as swimming with a sister.',
      es: 'Ánimo apagado algunos días; sigue disfrutando de actividades, como nadar con su hermana.',
    },
    {
      topic: 'review',
      heard: 'No, nothing like that',
      en: 'Denies thoughts of self-harm or suicide.',
      es: 'Niega ideas de autolesión o suicidio.',
    },
    {
      topic: 'habits',
      heard: 'No pills',
      en: 'Up to three coffees before noon. One glass of wine a week. No sleeping pills.',
      es: 'Hasta tres cafés antes del mediodía. Una copa de vino por semana. Sin somníferos.',
    },
    {
      topic: 'examination',
      heard: 'I feel a little lighter already',
      en: 'Engaged and reflective, uses humor. Felt lighter at the end of the session.',
      es: 'Participación activa y reflexiva, con humor. Mayor alivio al final de la sesión.',
    },
    {
      topic: 'results',
      heard: 'anxiety questionnaire is 11',
      en: 'Anxiety questionnaire: 11 (14 at the start of therapy).',
      es: 'Cuestionario de ansiedad: 11 (14 al inicio de la terapia).',
    },
    {
      topic: 'assessment',
      heard: 'one more reason to lie awake',
      en: 'Difficulty falling asleep, maintained by worry about work and about sleep itself.',
      es: 'Dificultad para conciliar el sueño, mantenida por la preocupación por el trabajo y por el propio sueño.',
    },
    {
      topic: 'assessment',
      heard: 'moving in the right direction',
      en: 'Anxiety moderate and improving. No acute risk identified.',
      es: 'Ansiedad moderada, en mejoría. Sin riesgo agudo identificado.',
    },
    {
      topic: 'plan',
      heard: 'Next to each one you put a next step',
      en: 'Worry time: 15 minutes every day at 6 p.m., writing down each worry with a next step.',
      es: 'Tiempo de preocupación: 15 minutos cada día a las 18 h, anotando cada preocupación con un siguiente paso.',
    },
    {
      topic: 'plan',
      heard: 'You only go back when you feel sleepy',
      en: 'Stimulus control: leave the bed after about 20 minutes awake, return only when sleepy.',
      es: 'Control de estímulos: salir de la cama tras unos 20 minutos en vela y volver solo con sueño.',
    },
    {
      topic: 'plan',
      heard: 'In the kitchen. I still have an old alarm clock',
      en: 'Get up at 6:30 every day, coffee only in the morning, phone in the kitchen overnight.',
      es: 'Levantarse a las 6:30 todos los días, café solo por la mañana y el teléfono en la cocina por la noche.',
    },
    {
      topic: 'next',
      heard: "and we'll look at it together in two weeks",
      en: 'Sleep diary, to be reviewed at the next session in two weeks.',
      es: 'Diario de sueño, que se revisará en la próxima sesión en dos semanas.',
    },
  ],
  misheard: [
    { original: 'stimulous control', corregido: 'stimulus control', motivo: 'Clinical term' },
    { original: 'sleep dairy', corregido: 'sleep diary', motivo: 'Word that sounds alike' },
  ],
  uncertain: 'irritable',
}
