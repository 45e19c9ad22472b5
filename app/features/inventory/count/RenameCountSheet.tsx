/*
 * Asks for a new name for a stock count and saves it. The sheet closes only when the change
 * succeeds, so after a failure the typed text is still there.
 */
import { maxCountNameLength } from '@torvi/contracts';
import { FormSheet, InputField, toast } from '@torvi/ui';
import { useState } from 'react';
import { useCountMutations } from '../api/count.ts';

interface RenameCountSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  id: string;
  name: string;
}

export function RenameCountSheet({ open, onOpenChange, id, name }: RenameCountSheetProps) {
  const { rename } = useCountMutations(id);
  // Takes `name` only at mount; a later change of the prop doesn't reach the field.
  const [text, setText] = useState(name);
  // Used for the check and the request alike, so spaces alone can't be saved.
  const typed = text.trim();

  const save = () =>
    rename.mutate(typed, {
      onSuccess() {
        toast.success('Nome alterado');
        onOpenChange(false);
      },
    });

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Renomear contagem"
      submitLabel="Salvar"
      canSubmit={typed !== ''}
      isSending={rename.isPending}
      onSubmit={save}
    >
      <InputField
        label="Nome"
        autoFocus
        maxLength={maxCountNameLength}
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
    </FormSheet>
  );
}
