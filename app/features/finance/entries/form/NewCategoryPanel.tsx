import { type EntryType, type FinanceCategory, maxLabelLength } from '@torvi/contracts';
import { Button, InputField } from '@torvi/ui';
import { type KeyboardEvent, useState } from 'react';
import { useFinanceCategoryMutations } from '../../api/categories.ts';
import { CategoryColorField } from '../../shared/CategoryColorField.tsx';

interface NewCategoryPanelProps {
  type: EntryType;
  color: string;
  onColorChange: (color: string) => void;
  onCancel: () => void;
  onCreated: (category: FinanceCategory) => void;
}

/** Creates a category within the form of an entry. Enter saves the category only, not the entry. */
export function NewCategoryPanel({
  type,
  color,
  onColorChange,
  onCancel,
  onCreated,
}: NewCategoryPanelProps) {
  const [text, setText] = useState('');
  const { create } = useFinanceCategoryMutations();
  const name = text.trim();

  function send() {
    if (name) create.mutate({ name, type, color }, { onSuccess: onCreated });
  }

  function press(event: KeyboardEvent) {
    if (event.key !== 'Enter') return;
    event.preventDefault();
    send();
  }

  return (
    <div className="grid grid-cols-1 gap-4 rounded-xl bg-surface-2 p-3.5">
      <InputField
        label={type === 'income' ? 'Nova categoria de receita' : 'Nova categoria de despesa'}
        hint="A linha do DRE pode ser ajustada depois em Categorias."
        autoFocus
        maxLength={maxLabelLength}
        placeholder="Ex.: Embalagens"
        value={text}
        onChange={({ target }) => setText(target.value)}
        onKeyDown={press}
      />
      <CategoryColorField value={color} onChange={onColorChange} />
      <div className="flex justify-end gap-2">
        <Button variant="ghost" size="sm" onClick={onCancel}>
          Cancelar
        </Button>
        <Button variant="soft" size="sm" disabled={!name} loading={create.isPending} onClick={send}>
          Criar categoria
        </Button>
      </div>
    </div>
  );
}
