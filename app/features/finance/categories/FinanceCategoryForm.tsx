/*
 * Edits the name, color and income statement line of a category as one draft. The draft starts
 * from the given category or from defaults for the type, and nothing is sent until the form is
 * submitted. Picking a line in the sheet changes just the draft. After a successful save a toast
 * appears and the parent is told to remove the form.
 */
import {
  type EntryType,
  type FinanceCategory,
  maxLabelLength,
  usualDreGroups,
} from '@torvi/contracts';
import { Button, Form, Input, toast } from '@torvi/ui';
import { useState } from 'react';
import { changesOf } from '#core/form/changesOf.ts';
import CaretRight from '~icons/ph/caret-right-bold';
import { useFinanceCategoryMutations } from '../api/categories.ts';
import { CategoryColorField } from '../shared/CategoryColorField.tsx';
import { categoryColors } from '../shared/categoryColors.ts';
import { DreGroupPicker, lineLabel } from './DreGroupPicker.tsx';

interface FinanceCategoryFormProps {
  type: EntryType;
  /** Absent: a new category is created. */
  category?: FinanceCategory | undefined;
  /**
   * Called after a successful save and on cancel. The parent can't tell the two apart and just
   * closes the form.
   */
  onDone: () => void;
}

/** Creates or edits a category within the list. While editing, the form replaces the category's row. */
export function FinanceCategoryForm({ type, category, onDone }: FinanceCategoryFormProps) {
  // Keeps the values from when the form was opened, since the list can reload meanwhile.
  const [began] = useState(
    category ?? { name: '', color: categoryColors[0], dreGroup: usualDreGroups[type] },
  );
  // Holds the raw text, so spaces can be typed between words; the trimmed name is derived
  // separately.
  const [text, setText] = useState(began.name);
  const [color, setColor] = useState(began.color);
  const [dreGroup, setGroup] = useState(began.dreGroup);
  const [isPicking, setPicking] = useState(false);
  const { create, update } = useFinanceCategoryMutations();
  // A name of spaces alone becomes empty, which disables the submit button and stops the sending.
  const name = text.trim();
  const isSending = create.isPending || update.isPending;

  function send() {
    if (!name) return;
    const input = { name, color, dreGroup };
    // Returns the success callback instead of running at once. The form closes in that callback,
    // so after a failed request it stays open with the entered values.
    const finish = (title: string) => () => {
      toast.success(title);
      onDone();
    };
    // The comparison uses the values from the opening of the form, not the current category, so a
    // reload in between doesn't shift what counts as changed. The type is sent just on creation;
    // an edit can't move a category between income and expenses.
    if (category) {
      update.mutate(
        { id: category.id, input: changesOf(input, began) },
        { onSuccess: finish('Categoria atualizada') },
      );
    } else create.mutate({ ...input, type }, { onSuccess: finish('Categoria criada') });
  }

  // The button for the line has type "button", because a button in a form submits it by default.
  // The picker sits beside the form rather than inside it, which keeps the two submissions apart.
  return (
    <>
      <Form onSubmit={send} isSending={isSending} className="bg-surface-2 px-4 py-4 sm:px-5">
        <Input
          aria-label="Nome da categoria"
          autoFocus
          maxLength={maxLabelLength}
          placeholder={type === 'income' ? 'Ex.: Aluguel recebido' : 'Ex.: Embalagens'}
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
        <button
          type="button"
          onClick={() => setPicking(true)}
          className="flex min-h-13 items-center gap-3 rounded-lg bg-surface px-3.5 py-2 text-left inset-ring inset-ring-line-strong"
        >
          <span className="min-w-0 grow">
            <span className="block text-caption text-ink-3">Linha do DRE</span>
            <span className="block font-medium">{lineLabel(dreGroup)}</span>
          </span>
          <CaretRight aria-hidden="true" className="size-4 shrink-0 text-ink-3" />
        </button>
        <CategoryColorField value={color} onChange={setColor} />
        <div className="flex justify-end gap-2">
          <Button variant="ghost" size="sm" onClick={onDone}>
            Cancelar
          </Button>
          <Button type="submit" size="sm" disabled={!name} loading={isSending}>
            {category ? 'Salvar' : 'Criar categoria'}
          </Button>
        </div>
      </Form>
      <DreGroupPicker
        open={isPicking}
        onOpenChange={setPicking}
        title="Linha do DRE"
        type={type}
        value={dreGroup}
        onPick={(group) => {
          setGroup(group);
          // The sheet can close at once, as nothing is being saved yet.
          setPicking(false);
        }}
      />
    </>
  );
}
