import { type FieldMessages, maxCombinations, maxOptions } from '@torvi/contracts';
import { Button, Card, CardHeader, Fault, NewBadge, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { useSteadyCallback } from '#core/browser/useSteadyCallback.ts';
import Plus from '~icons/ph/plus-bold';
import { mergeOption } from '../form/options.ts';
import type { ProductFormOption, ProductFormVariant } from '../form/productForm.ts';
import {
  countCombinations,
  joinVariantValues,
  variantsAfterChange,
  variantsLosingStock,
} from '../form/variantGrid.ts';
import { AddOptionSheet } from './AddOptionSheet.tsx';
import { OptionEditor } from './OptionEditor.tsx';
import { VariantGrid } from './VariantGrid.tsx';
import type { ServerStock } from './variantBalance.ts';
import type { VariantRowSettings } from './variantRow.ts';

export interface VariantsSectionProps extends VariantRowSettings {
  options: ProductFormOption[];
  variants: ProductFormVariant[];
  onChange: (options: ProductFormOption[], variants: ProductFormVariant[]) => void;
  /** Stock of the product while it has no variants. The first variant takes over this stock. */
  initialStock: number;
  /** Undefined: the product isn't saved yet. */
  productId: string | undefined;
  /** Prefix of generated SKUs. Empty: the initials of `productName` are used. */
  productCode: string;
  productName: string;
  /** Absent: the product isn't saved yet. */
  serverStock?: ServerStock;
  /** Errors in options and variants, by field path. */
  errors?: FieldMessages | undefined;
}

/** Shows the options of a product, such as size and colour, and the variants that result from them. */
export function VariantsSection({
  options,
  variants,
  onChange,
  initialStock,
  serverStock,
  errors,
  ...grid
}: VariantsSectionProps) {
  'use memo';
  const confirm = useConfirm();
  const [isAdding, setAdding] = useState(false);
  const [newestKey, setNewestKey] = useState<string>();
  const { readOnly } = grid;
  const count = countCombinations(options);

  const changeOptions = useSteadyCallback(async (changed: ProductFormOption[]) => {
    const rows = variantsAfterChange({ options, variants }, changed, initialStock);
    const lost = serverStock ? variantsLosingStock(variants, rows, serverStock) : [];
    if (lost.length > 0 && !(await confirm(lostStockQuestion(lost)))) return;
    onChange(changed, [...rows]);
  });

  function addOption(name: string, values?: readonly string[]) {
    setAdding(false);
    const changed = mergeOption(options, name, values);
    if (!changed) {
      toast.error(`Use no máximo ${maxOptions} variações (ex.: tamanho, cor e modelo).`);
      return;
    }
    setNewestKey(changed.at(-1)?.key);
    changeOptions(changed);
  }

  return (
    <Card>
      <CardHeader
        title={
          <span className="flex items-center gap-2">
            Variantes <NewBadge />
          </span>
        }
        action={
          !readOnly && (
            <Button
              variant="soft"
              size="sm"
              leftIcon={<Plus aria-hidden="true" />}
              disabled={options.length >= maxOptions}
              onClick={() => setAdding(true)}
            >
              Adicionar
            </Button>
          )
        }
      />
      <div className="grid grid-cols-1 gap-4 px-4 pt-1 pb-4 sm:px-5 sm:pb-5">
        <p className="text-caption text-ink-3 sm:-mt-3">
          Tamanho, cor, numeração... A grade de combinações é criada sozinha.
        </p>
        {options.length === 0 && !readOnly && <FirstOption onClick={() => setAdding(true)} />}
        {options.map((option, at) => (
          <OptionEditor
            key={option.key}
            option={option}
            error={errors?.[`options.${at}.name`] ?? errors?.[`options.${at}.values`]}
            readOnly={readOnly}
            isNew={option.key === newestKey}
            onChange={(edited) =>
              changeOptions(options.map((each) => (each === option ? edited : each)))
            }
            onRemove={() => changeOptions(options.filter((each) => each !== option))}
          />
        ))}
        <Fault className="text-label">
          {count > maxCombinations &&
            `São ${count} combinações e o limite é ${maxCombinations}. Remova alguns valores.`}
        </Fault>
      </div>
      {variants.length > 0 && (
        <VariantGrid
          {...grid}
          variants={variants}
          serverStock={serverStock}
          errors={errors}
          // Passes on the same `options` array, so that typing in the grid doesn't re-render the option editors.
          onChange={(rows) => onChange(options, rows)}
        />
      )}
      <AddOptionSheet
        open={isAdding}
        onOpenChange={setAdding}
        options={options}
        onAdd={addOption}
      />
    </Card>
  );
}

function FirstOption({ onClick }: { onClick: () => void }) {
  return (
    <button
      type="button"
      onClick={onClick}
      className="rounded-xl border border-dashed border-control p-4 text-label text-balance text-ink-2 transition-colors duration-fast hover:bg-surface-2"
    >
      Vende em tamanhos ou cores?{' '}
      <strong className="font-semibold text-primary-strong">Adicione variações</strong> e controle o
      estoque de cada uma.
    </button>
  );
}

/** Returns the question that is asked before variants with stock are removed. */
function lostStockQuestion(lost: readonly ProductFormVariant[]) {
  const [only, ...others] = lost;
  const isOne = only !== undefined && others.length === 0;
  return {
    title: isOne
      ? `Remover a variação ${joinVariantValues(only.values)}?`
      : `Remover ${lost.length} variações?`,
    description: `${isOne ? 'Ela tem' : 'Elas têm'} saldo em estoque. Ao salvar, o saldo será zerado (fica registrado no histórico).`,
    confirmLabel: 'Remover',
    tone: 'danger' as const,
  };
}
