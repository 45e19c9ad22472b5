import type { ProductCategory } from '@torvi/contracts';
import { Button, Field, Input, Sheet } from '@torvi/ui';
import { type FormEvent, useId, useRef } from 'react';

export type CategoryName = Pick<ProductCategory, 'id' | 'name'>;

interface RenameCategorySheetProps {
  open: boolean;
  draft: CategoryName;
  onChange: (draft: CategoryName) => void;
  onClose: () => void;
  onSave: () => void;
}

export function RenameCategorySheet({
  open,
  draft,
  onChange,
  onClose,
  onSave,
}: RenameCategorySheetProps) {
  const formId = useId();
  const field = useRef<HTMLInputElement>(null);

  function submit(event: FormEvent) {
    event.preventDefault();
    onSave();
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onClose}
      size="sm"
      title="Renomear categoria"
      initialFocus={field}
      footer={
        <Button type="submit" form={formId} disabled={draft.name.trim() === ''}>
          Salvar
        </Button>
      }
    >
      <form id={formId} onSubmit={submit}>
        <Field label="Nome da categoria">
          {(control) => (
            <Input
              {...control}
              ref={field}
              maxLength={60}
              value={draft.name}
              onChange={(event) => onChange({ ...draft, name: event.target.value })}
            />
          )}
        </Field>
      </form>
    </Sheet>
  );
}
