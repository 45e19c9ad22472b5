/*
 * Text field for the name of a new category, with its own buttons and key handling because it is
 * used inside another form. The parent gets the trimmed name and decides when the field closes.
 * The text isn't cleared on creating, so it is still there after a failed request.
 */
import { maxLabelLength } from '@torvi/contracts';
import { Button, type FieldControl, Input } from '@torvi/ui';
import { type KeyboardEvent, useState } from 'react';

interface NewCategoryFieldProps extends Partial<FieldControl> {
  isCreating: boolean;
  onCreate: (name: string) => void;
  onCancel: () => void;
}

export function NewCategoryField({
  isCreating,
  onCreate,
  onCancel,
  ...control
}: NewCategoryFieldProps) {
  const [text, setText] = useState('');
  const name = text.trim();

  function create() {
    // Enter gets here even while the button is disabled, so a name of spaces has to be stopped
    // here too.
    if (name) onCreate(name);
  }

  function press(event: KeyboardEvent) {
    if (event.key === 'Enter') {
      // Enter would also submit the surrounding form.
      event.preventDefault();
      create();
    }
    if (event.key === 'Escape') onCancel();
  }

  return (
    <div className="flex flex-wrap gap-2">
      <Input
        {...control}
        autoFocus
        maxLength={maxLabelLength}
        autoComplete="off"
        placeholder="Nome da nova categoria"
        value={text}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={press}
        className="grow basis-full sm:basis-48"
      />
      <Button variant="soft" loading={isCreating} disabled={!name} onClick={create}>
        Criar
      </Button>
      <Button variant="ghost" onClick={onCancel}>
        Cancelar
      </Button>
    </div>
  );
}
