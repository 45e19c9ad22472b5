import { countLabel } from '@torvi/contracts';
import { Field, FormSheet, Select } from '@torvi/ui';
import { useState } from 'react';
import { useFinanceCategories } from '../../api/categories.ts';
import { CategoryOptions } from '../../shared/CategoryOptions.tsx';
import type { BatchSheetProps } from './BatchPaySheet.tsx';
import { useEntryBatch } from './useEntryBatch.ts';

export function RecategorizeSheet({ open, onOpenChange, entries, onDone }: BatchSheetProps) {
  const { data: categories = [] } = useFinanceCategories();
  const [choice, setChoice] = useState('');
  const { send, isSending } = useEntryBatch(entries, onDone);
  const types = new Set(entries.map(({ type }) => type));
  const [type = 'all'] = types.size === 1 ? types : [];

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onOpenChange}
      title="Trocar categoria"
      description={countLabel(entries.length, 'lançamento selecionado', 'lançamentos selecionados')}
      cancelLabel="Cancelar"
      submitLabel="Trocar categoria"
      canSubmit={choice !== ''}
      isSending={isSending}
      onSubmit={() =>
        send(
          { action: 'recategorize', categoryId: choice === 'none' ? null : choice },
          (changed) => `Categoria trocada em ${countLabel(changed, 'lançamento', 'lançamentos')}`,
        )
      }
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
