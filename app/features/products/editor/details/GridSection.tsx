/*
 * Links the variant grid to the product form and lists the grid's errors below it. Edits come back
 * as options and variants together and are set in one call, so the form never holds new options
 * with old rows. Values that only serve as defaults or labels in the rows reach the grid after a
 * short pause in typing, while the options and variants themselves are passed on at once.
 */
import type { FieldMessages } from '@torvi/contracts';
import { Fault, useDebouncedValue } from '@torvi/ui';
import type { ProductFormVariant } from '../../form/productForm.ts';
import { joinVariantValues } from '../../form/variantGrid.ts';
import { VariantsSection } from '../../variants/VariantsSection.tsx';
import type { ProductFormContext } from '../ProductFormContext.ts';

/**
 * Pause in milliseconds before a change to name, code, price or cost reaches the grid.
 */
const pauseMs = 250;
const shownFaults = 3;

/** Shows the product's options and variants, with their errors. */
export function GridSection({ ctx }: { ctx: ProductFormContext }) {
  'use memo';
  const { values, product, readOnly, canViewCost, canStock, openMovement } = ctx;
  const { set, errors } = ctx.form;
  const { options, variants } = values;
  // Debounced, because hundreds of rows depend on these values and would re-render with each key.
  const name = useDebouncedValue(values.name, pauseMs);
  const code = useDebouncedValue(values.code, pauseMs);
  const priceCents = useDebouncedValue(values.priceCents, pauseMs);
  const costCents = useDebouncedValue(values.costCents, pauseMs);

  // Maps variant ids to the stock of the saved product, which can differ from the stock in the
  // form rows. Undefined for a new product.
  const serverStock = product && new Map(product.variants.map(({ id, stock }) => [id, stock]));
  // Depends on the saved product's manageStock, not on the switch in the form. A new product
  // therefore gets no adjust action.
  const canAdjust = product?.manageStock && canStock;

  return (
    <div>
      <VariantsSection
        options={options}
        variants={variants}
        onChange={(nextOptions, nextVariants) =>
          set({ options: nextOptions, variants: nextVariants })
        }
        initialStock={values.initialStock}
        basePriceCents={priceCents}
        baseCostCents={costCents}
        productId={product?.id}
        productCode={code}
        productName={name}
        manageStock={values.manageStock}
        unit={values.unit}
        serverStock={serverStock}
        readOnly={readOnly}
        canViewCost={canViewCost}
        errors={errors}
        onAdjustStock={canAdjust ? (id) => openMovement('adjustment', id) : undefined}
      />
      {gridFaults(errors, variants).map((fault) => (
        <Fault key={fault} className="mt-2">
          {fault}
        </Fault>
      ))}
    </div>
  );
}

/**
 * Returns the errors of the variants, each with the name of its variant, and those of the grid as a whole. Long lists
 * are shortened.
 */
function gridFaults(errors: FieldMessages, variants: readonly ProductFormVariant[]): string[] {
  // Error keys are paths whose second part is the row index, so a key starting with "variants.2"
  // belongs to variants[2]. Keys of other fields give an empty array, which flatMap drops.
  const faults = Object.entries(errors).flatMap(([path, message]) => {
    const [field, row] = path.split('.');
    if (field !== 'variants') return [];
    // A key without a row, or with a row that isn't in the list, leaves this undefined. The
    // message is then shown without a variant name.
    const variant = row === undefined ? undefined : variants[Number(row)];
    return variant ? `${joinVariantValues(variant.values)}: ${message}` : message;
  });
  // With five errors, three are shown, followed by "E mais 2 na grade." With exactly three, more
  // is 0 and the list stays as it is.
  const more = faults.length - shownFaults;
  return more > 0 ? [...faults.slice(0, shownFaults), `E mais ${more} na grade.`] : faults;
}
