import { Field, FormSheet, Select } from '@torvi/ui';
import { useState } from 'react';
import { useFinanceCategories } from '../../api/categories.ts';
import { useEntryMutations } from '../../api/entries.ts';
import { CategoryOptions } from '../../shared/CategoryOptions.tsx';
import type { BatchSheetProps } from './BatchPaySheet.tsx';
import { reportBatch } from './reportBatch.ts';

/** For `lateSheet`. */
export function RecategorizeSheet({ open, onOpenChange, onDone, ...marked }: BatchSheetProps) {
  const { data: categories = [] } = useFinanceCategories();
  const [choice, setChoice] = useState('');
  const { batch } = useEntryMutations();
  // The marks go as soon as it is done, while the sheet can still be seen.
  const [entries] = useState(marked.entries);
  const many = entries.length;
  const types = new Set(entries.map(({ type }) => type));
  const [type = 'all'] = types.size === 1 ? types : [];

  const send = () =>
    batch.mutate(
      {
        ids: entries.map(({ id }) => id),
        action: 'recategorize',
        categoryId: choice === 'none' ? null : choice,
      },
      {
        onSuccess: (result) => {
          reportBatch(
            result,
            (changed) =>
              `Categoria trocada em ${changed} ${changed === 1 ? 'lançamento' : 'lançamentos'}`,
          );
          onOpenChange(false);
          onDone();
        },
      },
    );

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title="Trocar categoria"
      description={many === 1 ? '1 lançamento selecionado' : `${many} lançamentos selecionados`}
      cancelLabel="Cancelar"
      submitLabel="Trocar categoria"
      canSubmit={choice !== ''}
      isSending={batch.isPending}
      onSubmit={send}
    >
      <Field
        label="Nova categoria"
        hint={
          type === 'all' &&
          'Receitas e despesas misturadas: cada uma só aceita categoria do mesmo tipo.'
        }
      >
        {(control) => (
          <Select
            {...control}
            required
            placeholder="Escolha a categoria"
            value={choice}
            onChange={({ target }) => setChoice(target.value)}
          >
            <option value="none">Sem categoria</option>
            <CategoryOptions categories={categories} type={type} />
          </Select>
        )}
      </Field>
    </FormSheet>
  );
}
