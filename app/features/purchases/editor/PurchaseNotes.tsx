/*
 * Shows the notes of a purchase as a text field while they can be edited, and otherwise as text
 * that keeps its line breaks.
 */
import { maxNotesLength } from '@torvi/contracts';
import { Card, CardBody, CardHeader, TextareaField } from '@torvi/ui';

interface PurchaseNotesProps {
  notes: string;
  isEditable: boolean;
  onChange: (changes: { notes: string }) => void;
}

export function PurchaseNotes({ notes, isEditable, onChange }: PurchaseNotesProps) {
  if (isEditable) {
    return (
      <Card>
        <CardBody>
          <TextareaField
            label="Observações"
            rows={3}
            maxLength={maxNotesLength}
            placeholder="Combinados com o fornecedor, conferência, troca..."
            value={notes}
            onChange={({ target }) => onChange({ notes: target.value })}
          />
        </CardBody>
      </Card>
    );
  }
  // Must come after the editable case: an empty field has to stay visible for typing, while an
  // empty read-only card is left out.
  if (!notes) return null;
  return (
    <Card>
      <CardHeader title="Observações" />
      <CardBody className="pt-2 whitespace-pre-line wrap-anywhere text-ink-2 sm:pt-2">
        {notes}
      </CardBody>
    </Card>
  );
}
