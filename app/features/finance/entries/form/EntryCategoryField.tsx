import { dreGroupLabel, type FinanceEntry } from '@torvi/contracts';
import { Select, toast } from '@torvi/ui';
import { useState } from 'react';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { useFinanceCategories } from '../../api/categories.ts';
import { CategoryOptions } from '../../shared/CategoryOptions.tsx';
import { categoryColors } from '../../shared/categoryColors.ts';
import type { EntryFormValues } from './entryForm.ts';
import { NewCategoryPanel } from './NewCategoryPanel.tsx';

/** Value of the option that opens the form for a new category. */
const newCategory = '__new';

interface EntryCategoryFieldProps {
  form: Form<EntryFormValues>;
  entry: FinanceEntry | null;
}

export function EntryCategoryField({ form, entry }: EntryCategoryFieldProps) {
  const { type, categoryId } = form.values;
  const { data: categories = [], isLoadingError } = useFinanceCategories();
  const [isCreating, setCreating] = useState(false);
  const [newColor, setNewColor] = useState<string>(categoryColors[0]);
  const category = categories.find(({ id }) => id === categoryId);
  // The category may have been created on another device after this list was loaded. Its name is then taken from the
  // entry.
  const unknownName = !category && categoryId !== '' && categoryId === entry?.categoryId;
  const group = category ? category.dreGroup : entry?.categoryDreGroup;

  const hint = isLoadingError
    ? 'Não foi possível carregar as categorias.'
    : categoryId
      ? `No DRE: ${group ? dreGroupLabel(group) : 'fora do resultado'}`
      : type === 'income'
        ? 'Sem categoria, conta como lucro do mês. É de uma venda antiga? Escolha “Vendas de antes do Torvi”.'
        : 'Sem categoria, diminui o lucro do mês. É mercadoria? Escolha “Fornecedores”.';

  return (
    <div className="grid grid-cols-1 gap-3">
      <FormField form={form} name="categoryId" label="Categoria" hint={hint}>
        {(control) => (
          <Select
            {...control}
            value={categoryId}
            onChange={({ target }) =>
              target.value === newCategory
                ? setCreating(true)
                : form.set({ categoryId: target.value })
            }
          >
            <option value="">Sem categoria</option>
            {unknownName && <option value={categoryId}>{entry.categoryName}</option>}
            <CategoryOptions categories={categories} type={type} />
            <option value={newCategory}>+ Nova categoria</option>
          </Select>
        )}
      </FormField>
      {isCreating && (
        <NewCategoryPanel
          type={type}
          color={newColor}
          onColorChange={setNewColor}
          onCancel={() => setCreating(false)}
          onCreated={({ id }) => {
            form.set({ categoryId: id });
            setCreating(false);
            toast.success('Categoria criada');
          }}
        />
      )}
    </div>
  );
}
