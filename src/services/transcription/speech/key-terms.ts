const KEYTERMS_MAX = 100
const KEYTERM_NAME_MAX_LENGTH = 50

const MEDICAL_KEYTERMS = [
  'dyspnea',
  'tachycardia',
  'bradycardia',
  'hypertension',
  'hypotension',
  'bilateral',
  'unilateral',
  'edema',
  'auscultation',
  'palpation',
  'subjective',
  'objective',
  'assessment',
  'differential diagnosis',
  'prognosis',
  'contraindicated',
  'prophylaxis',
  'analgesic',
  'antipyretic',
  'antibiotic',
  'CBC',
  'BMP',
  'CMP',
  'EKG',
  'ECG',
  'MRI',
  'CT scan',
  'hemoglobin',
  'hematocrit',
  'platelet',
  'creatinine',
  'potassium',
  'milligrams',
  'milliliters',
  'twice daily',
  'three times daily',
  'as needed',
  'PRN',
  'stat',
  'NPO',
  'IV',
  'IM',
  'subcutaneous',
  'SOAP note',
  'chief complaint',
  'history of present illness',
  'HPI',
  'review of systems',
  'ROS',
  'past medical history',
  'PMH',
  'family history',
  'social history',
  'vitals',
  'blood pressure',
  'heart rate',
  'respiratory rate',
  'oxygen saturation',
  'SpO2',
  'BMI',
  'follow up',
  'referral',
  'discharge',
  'admission',
]

type Name = string | null | undefined

/** Words that the speech service should expect: the names first, since it cannot guess them. */
export function buildKeyterms(patientName: Name, doctorName: Name) {
  const names = [patientName, doctorName]
    .map((name) => name?.trim() ?? '')
    .filter((name) => name.length > 0 && name.length <= KEYTERM_NAME_MAX_LENGTH)
  return [...new Set([...names, ...MEDICAL_KEYTERMS])].slice(0, KEYTERMS_MAX)
}
