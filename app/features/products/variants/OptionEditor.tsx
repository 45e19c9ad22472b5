/*
 * Renders one option of a product: its name, its values as chips, and a menu to save it as a
 * template or remove it. It keeps no copy of the option, so each edit sends a whole new one
 * through `onChange` and shows only once the parent passes it back. Saving as a template runs its
 * own mutation and leaves the option as it is.
 */
import { maxOptionNameLength, optionValueLimits } from '@torvi/contracts';
import { ChipsInput, Field, Input, RowMenu, toast } from '@torvi/ui';
import { type KeyboardEvent, useId } from 'react';
import BookmarkSimple from '~icons/ph/bookmark-simple';
import Trash from '~icons/ph/trash';
import { useVariationTemplateMutations } from '../api/variationTemplates.ts';
import type { ProductFormOption } from '../form/productForm.ts';

interface OptionEditorProps {
  option: ProductFormOption;
  error: string | undefined;
  readOnly: boolean;
  /** Whether the option was just added. The field for its values then gets the focus. */
  isNew: boolean;
  onChange: (option: ProductFormOption) => void;
  onRemove: () => void;
}

export function OptionEditor({
  option,
  error,
  readOnly,
  isNew,
  onChange,
  onRemove,
}: OptionEditorProps) {
  // Ties the name field to the values field, which `goToValues` looks up by this id. It has to be
  // unique, as a product can have several editors on the page.
  const valuesId = useId();
  const { create } = useVariationTemplateMutations();
  const { name, values } = option;
  // Keeps the label and placeholder of the values field readable while the name is empty.
  const shownName = name || 'variação';

  // The menu item is disabled while the trimmed name is empty or there are no values, so neither
  // is checked again here.
  function saveAsTemplate() {
    // The field keeps spaces as they are typed, so the name is trimmed only here: " Cor " is saved
    // as "Cor".
    create.mutate(
      { name: name.trim(), values },
      {
        onSuccess: () => toast.success('Modelo salvo! Use-o com 1 toque nos próximos produtos.'),
      },
    );
  }

  function goToValues(event: KeyboardEvent) {
    if (event.key !== 'Enter') return;
    // Inside a form, Enter in a text field would otherwise submit it.
    event.preventDefault();
    document.getElementById(valuesId)?.focus();
  }

  return (
    <Field error={error}>
      {(control) => (
        <div className="grid grid-cols-1 items-start gap-2 lg:grid-cols-[17rem_1fr]">
          <div className="flex items-center gap-1">
            <Input
              {...control}
              aria-label="Nome da variação"
              placeholder="Ex.: Tamanho"
              maxLength={maxOptionNameLength}
              autoComplete="off"
              enterKeyHint="next"
              disabled={readOnly}
              value={name}
              onChange={(event) => onChange({ ...option, name: event.target.value })}
              onKeyDown={goToValues}
              className="font-medium"
            />
            {!readOnly && (
              <RowMenu
                label={name ? `Opções da variação ${name}` : 'Opções da variação'}
                items={[
                  {
                    label: 'Salvar como modelo',
                    icon: <BookmarkSimple />,
                    disabled: name.trim() === '' || values.length === 0,
                    onSelect: saveAsTemplate,
                  },
                  'separator',
                  {
                    label: 'Remover variação',
                    icon: <Trash />,
                    tone: 'danger',
                    onSelect: onRemove,
                  },
                ]}
              />
            )}
          </div>
          <ChipsInput
            {...optionValueLimits}
            id={valuesId}
            aria-label={`Adicionar valor de ${shownName}`}
            aria-describedby={control['aria-describedby']}
            placeholder={`Valores de ${shownName} (ex.: P, M, G)`}
            autoFocus={isNew && values.length === 0}
            disabled={readOnly}
            value={values}
            onChange={(next) => onChange({ ...option, values: next })}
          />
        </div>
      )}
    </Field>
  );
}
