/*
 * Edits a category name in a form of its own and hands the result to `onSave`. The draft is
 * separate from the `name` prop, so closing the sheet without saving changes nothing for the
 * caller.
 */
import { maxLabelLength } from '@torvi/contracts';
import { FormSheet, remountOnOpen } from '@torvi/ui';
import { TextField } from '#core/form/TextField.tsx';
import { useForm } from '#core/form/useForm.ts';

interface RenameCategorySheetProps {
  open: boolean;
  name: string;
  onClose: () => void;
  /**
   * Gets the trimmed name: " Tops " arrives as "Tops". A name of spaces can't be submitted,
   * because `canSubmit` applies the same trim.
   */
  onSave: (name: string) => void;
}

export const RenameCategorySheet = remountOnOpen(
  ({ open, name, onClose, onSave }: RenameCategorySheetProps) => {
    const form = useForm(() => ({ name }));
    return (
      <FormSheet
        open={open}
        onOpenChange={onClose}
        size="sm"
        title="Renomear categoria"
        submitLabel="Salvar"
        canSubmit={form.values.name.trim() !== ''}
        onSubmit={form.submit((typed) => onSave(typed.name.trim()))}
      >
        <TextField
          form={form}
          name="name"
          label="Nome da categoria"
          autoFocus
          maxLength={maxLabelLength}
        />
      </FormSheet>
    );
  },
);
