/*
 * Shows one kind of a patient's medical history as a card of entries and, unless it is read-only,
 * lets them be added, edited and deleted. The patient comes from the context, and the kind
 * supplies the entries, the texts and the icon. Two states, one for the form and one for the
 * deletion question, hold the chosen entry. The header and row buttons set these states, and the
 * two dialogs, rendered once for the whole list, read them.
 */
import { useState } from 'react'
import { IconButton } from '@/components/kit/actions/icon-button'
import { rowActionName } from '@/components/kit/actions/row-action-name'
import { Icons } from '@/components/kit/foundations/icons'
import { ConfirmDialog } from '@/components/kit/overlays/confirm-dialog'
import { Card } from '@/components/kit/status/card'
import { t } from '@/i18n'
import { refreshPatientDetail, useDeleteHistoryEntry } from '@/services/patients'
import { useEditTrail } from '../edit-trail'
import { usePatientContext } from '../patient-context'
import { HistoryFormDialog } from './history-form-dialog'
import { historyValuesOf } from './history-values'
import type { HistoryEntry, HistoryKind } from './history-kinds'
import { MedicalHistoryItem } from './medical-history-item'

/** An entry stays chosen while its dialog closes; none stands for a new one. */
type Choice = { isOpen: boolean; entry?: HistoryEntry }

/**
 * Must be rendered inside a `PatientProvider`, or `usePatientContext` throws. With `readOnly`,
 * neither the buttons nor the dialogs are rendered at all.
 */
export function MedicalHistoryCard({ kind, readOnly }: { kind: HistoryKind; readOnly: boolean }) {
  const patient = usePatientContext()
  // The plus button sets a state without an entry, which drops the one edited before, so the form
  // opens for a new entry. Closing changes `isOpen` alone.
  const [edited, setEdited] = useState<Choice>({ isOpen: false })
  const [deleted, setDeleted] = useState<Choice>({ isOpen: false })
  // One mutation serves the whole list: while a deletion runs, the delete buttons of all rows are
  // disabled and the question is pending. It closes on success, so after a failure it stays open
  // for another try.
  const { mutate: deleteEntry, isPending: isDeleting } = useDeleteHistoryEntry()
  const editTrailOf = useEditTrail()
  const { list, name, icon: KindIcon } = kind
  // Read anew at each render. The form dialog looks its entry up here by id and falls back to the
  // chosen copy when the id is no longer listed.
  const entries = kind.entriesOf(patient)

  // The refresh is not awaited, so the form opens at once with the entry at hand. If the context
  // then gets a newer patient, the lookup by id passes the newer entry to the open form.
  function edit(entry: HistoryEntry) {
    void refreshPatientDetail(patient.id)
    setEdited({ isOpen: true, entry })
  }

  return (
    <Card className="ph-no-capture border border-base-border p-4">
      <div className="flex min-h-8 items-center gap-2 pb-3">
        <KindIcon aria-hidden className="text-base-foreground-muted" />
        <h3 className="grow text-base font-semibold">{t(`patients.preEncounter.${list}`)}</h3>
        {!readOnly && (
          <IconButton
            size="sm"
            icon={<Icons.Plus />}
            className="max-md:size-11"
            aria-label={t(`patients.preEncounter.modals.${name}.addTitle`)}
            onClick={() => setEdited({ isOpen: true })}
          />
        )}
      </div>
      {entries.length === 0 ? (
        <p className="text-sm text-base-foreground-placeholder">{t(`patients.preEncounter.empty.${list}`)}</p>
      ) : (
        <ul className="grid grid-cols-[minmax(0,1fr)] gap-3">
          {entries.map(({ entry, ...shown }) => (
            <MedicalHistoryItem key={entry.id} editTrail={editTrailOf(entry)} {...shown}>
              {!readOnly && (
                <EntryButtons
                  name={nameOf(kind, entry)}
                  isDeleting={isDeleting}
                  onEdit={() => edit(entry)}
                  onDelete={() => setDeleted({ isOpen: true, entry })}
                />
              )}
            </MedicalHistoryItem>
          ))}
        </ul>
      )}
      {!readOnly && (
        <>
          <HistoryFormDialog
            kind={kind}
            patientId={patient.id}
            // As it reads now, which may be newer than when it was chosen.
            entry={entries.find(({ entry }) => entry.id === edited.entry?.id)?.entry ?? edited.entry}
            isOpen={edited.isOpen}
            onClose={() => setEdited((choice) => ({ ...choice, isOpen: false }))}
          />
          <ConfirmDialog
            isDanger
            open={deleted.isOpen}
            isPending={isDeleting}
            title={t(`patients.preEncounter.delete.${name}`)}
            body={t('patients.preEncounter.delete.description', { name: nameOf(kind, deleted.entry) })}
            keepLabel={t('common.cancel')}
            confirmLabel={t('patients.preEncounter.delete.confirm')}
            onOpenChange={(isOpen) => setDeleted((choice) => ({ ...choice, isOpen }))}
            onConfirm={(close) =>
              deleted.entry &&
              deleteEntry({ patientId: patient.id, list, entryId: deleted.entry.id }, { onSuccess: close })
            }
          />
        </>
      )}
    </Card>
  )
}

type EntryButtonsProps = { name: string; isDeleting: boolean; onEdit: () => void; onDelete: () => void }

/**
 * Editing stays possible while a deletion runs; only the delete button is locked.
 */
const EntryButtons = ({ name, isDeleting, onEdit, onDelete }: EntryButtonsProps) => (
  <>
    <IconButton
      size="sm"
      icon={<Icons.Pencil />}
      aria-label={rowActionName(t('common.edit'), name)}
      onClick={onEdit}
    />
    <IconButton
      size="sm"
      icon={<Icons.Trash2 />}
      aria-label={rowActionName(t('common.delete'), name)}
      disabled={isDeleting}
      onClick={onDelete}
    />
  </>
)

/**
 * An entry goes by the value of its kind's first field, so the order of `fields` decides what the
 * button labels and the deletion question say. Before an entry was chosen for deletion, the empty
 * values of a new one are used. A null value, or a kind without fields, gives an empty text.
 */
const nameOf = (kind: HistoryKind, entry: HistoryEntry | undefined) =>
  historyValuesOf(kind, entry)[kind.fields[0]?.name ?? ''] ?? ''
