/*
 * Edits the note of the current sale. The form starts from the note in the cart store, and
 * submitting writes the text back and closes the sheet.
 */
import { maxNotesLength } from '@torvi/contracts';
import { FormSheet, remountOnOpen, Textarea } from '@torvi/ui';
import { useForm } from '#core/form/useForm.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';

const savedNote = () => ({ text: useCartStore.getState().notes ?? '' });

export const SaleNoteSheet = remountOnOpen(({ open, onOpenChange }: SheetControl) => {
  const setNotes = useCartStore((cart) => cart.setNotes);
  const form = useForm(savedNote);

  function save({ text }: typeof form.values) {
    // Text of nothing but spaces is saved as null, so the cart holds either a real note or none.
    // savedNote turns that null back into an empty field.
    setNotes(text.trim() || null);
    onOpenChange(false);
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Observação da venda"
      description="Sai no recibo."
      submitLabel="Salvar observação"
      onSubmit={form.submit(save)}
    >
      <Textarea
        {...form.text('text')}
        autoFocus
        aria-label="Observação"
        rows={4}
        maxLength={maxNotesLength}
        placeholder="Ex.: cliente vai buscar sábado"
      />
    </FormSheet>
  );
});
