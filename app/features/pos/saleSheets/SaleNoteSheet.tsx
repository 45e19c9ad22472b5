import { Button, Sheet, Textarea } from '@torvi/ui';
import { useRef } from 'react';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';
import { useSheetForm } from '../shared/useSheetForm.ts';

const savedNote = () => ({ text: useCartStore.getState().notes ?? '' });

export function SaleNoteSheet({ open, onOpenChange }: SheetControl) {
  const setNotes = useCartStore((cart) => cart.setNotes);
  const field = useRef<HTMLTextAreaElement>(null);
  const [{ text }, change] = useSheetForm(open, savedNote);

  function save() {
    setNotes(text.trim() || null);
    onOpenChange(false);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Observação da venda"
      initialFocus={field}
      footer={
        <Button size="lg" block onClick={save}>
          Salvar observação
        </Button>
      }
    >
      <Textarea
        ref={field}
        aria-label="Observação"
        rows={4}
        maxLength={1_000}
        placeholder="Ex.: cliente vai buscar sábado"
        value={text}
        onChange={(event) => change({ text: event.target.value })}
      />
    </Sheet>
  );
}
