/*
 * Turns the quantities typed for a product's variants, or one quantity if it has none, into the
 * purchase lines that replace its previous ones. The existing lines fill a map of quantities by
 * variant id once, when the component mounts. Each render combines that map, the typed cost and
 * the loaded product into new lines, and the value, the stock forecast and the shown cost follow
 * from these. Invoice lines that still lack a variant are listed as goods to distribute, and the
 * sheet tracks how many of their pieces are missing. The caller receives nothing until the user
 * confirms.
 */
import {
  formatMoney,
  formatQuantity,
  isFeminine,
  isFractionalUnit,
  joined,
  type Product,
  piecesLabel,
  purchaseLineTotalCents,
  roundQty,
  singularUnit,
  sumOf,
} from '@torvi/contracts';
import {
  Button,
  Field,
  MoneyInput,
  remountOnOpen,
  Sheet,
  Thumbnail,
  useConfirm,
  useIsDesktop,
} from '@torvi/ui';
import { useCallback, useState } from 'react';
import { LoadError } from '#core/page/LoadError.tsx';
import { QtyInput } from '#core/quantity/QtyInput.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { useProduct } from '#features/products/api/products.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';
import { GradeFields } from './GradeFields.tsx';
import { GradeSkeleton } from './GradeSkeleton.tsx';
import {
  arrivedWithoutPlace,
  linesOfGrade,
  linesToPlace,
  newCostCents,
  noVariant,
  piecesToPlace,
  quantitiesIn,
} from './gradeLines.ts';
import { sumQuantities, variantsWithField } from './gradeSums.ts';

interface PurchaseGradeSheetProps {
  productId: string | undefined;
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Lines of this product that are already in the purchase. */
  lines: readonly PurchaseDraftLine[];
  /** Receives the new lines of the product, which replace the previous ones. */
  onConfirm: (lines: PurchaseDraftLine[]) => void;
}

/** Asks how many pieces of each colour and size of a product were bought, and for their unit cost. */
export const PurchaseGradeSheet = remountOnOpen(
  ({ productId, open, onOpenChange, lines: before, onConfirm }: PurchaseGradeSheetProps) => {
    // Undefined until the product has loaded. The values derived below therefore need a fallback,
    // and the footer button stays disabled.
    const query = useProduct(productId);
    const product = query.data;
    const unit = product?.unit ?? 'un';
    const isDesktop = useIsDesktop();
    const ask = useConfirm();
    // Stays as it was on opening and serves as the baseline for `known` and `isInPurchase`. It
    // also decides which variants get a field, so an inactive variant that was bought before keeps
    // its field even after the user clears it.
    const [initial] = useState(() => quantitiesIn(before));
    const [quantities, setQuantities] = useState(initial);
    // Undefined means that no cost has been typed and each variant keeps its own. A number applies
    // to all variants.
    const [costCents, setCostCents] = useState<number>();
    // Updates from the current map rather than a captured one, so quick successive changes don't
    // overwrite each other and the callback can keep its identity between renders. Negative
    // quantities become 0.
    const change = useCallback(
      (key: string, quantity: number) =>
        setQuantities((current) => ({ ...current, [key]: Math.max(0, quantity) })),
      [],
    );

    const variants = product ? variantsWithField(product, initial) : [];
    const hasGrid = Boolean(product && product.variants.length > 0);
    // Only quantities under these keys count towards the total. With a grid, an amount stored
    // under `noVariant` is left out, as it hasn't been given a colour or size yet.
    const keys = hasGrid ? variants.map(({ id }) => id) : [noVariant];
    const total = sumQuantities(quantities, keys);
    // A product without variants is handled as one entry, null, so the same line functions serve
    // both cases.
    const buyable = hasGrid ? variants : [null];
    const grade = product && { product, variants: buyable, quantities, costCents };
    const lines = grade ? linesOfGrade(before, grade) : [];
    const isInPurchase = Object.keys(initial).length > 0;
    const toPlace = product ? linesToPlace(before, buyable) : [];
    const piecesLeft = product ? piecesToPlace(toPlace, product.unit) : 0;
    // The pieces expected in the grid: those that had a variant on opening plus those still to
    // place. With 4 already on a variant and 12 to distribute, this is 16. Rounding removes the
    // residue of adding decimals.
    const known = roundQty(sumQuantities(initial, keys) + piecesLeft);
    // Stays 0 unless the invoice has pieces to place. Lowering quantities that were already
    // distributed therefore asks no question.
    const missing = piecesLeft > 0 ? Math.max(0, roundQty(known - total)) : 0;

    // Fewer pieces than the invoice has need the user's consent, since the rest leaves the
    // purchase. If the user declines, the sheet stays open with everything typed so far.
    async function confirm() {
      if (!product) return;
      if (missing > 0) {
        const isSure = await ask({
          title: `Ficar com ${formatQuantity(total)} d${theGoods(known, unit)} da nota?`,
          description: `${missing === 1 ? 'Sai' : 'Saem'} ${piecesLabel(missing, unit)} da compra, e o total diminui.`,
          confirmLabel: `Ficar com ${formatQuantity(total)}`,
        });
        if (!isSure) return;
      }
      // The caller replaces all previous lines of the product with this list. Goods that have
      // arrived without a variant must therefore be passed along, or they would vanish from the
      // purchase.
      onConfirm([...arrivedWithoutPlace(before, buyable), ...lines]);
      onOpenChange(false);
    }

    const verb = isInPurchase ? 'Atualizar' : 'Adicionar';
    const valueCents = sumOf(lines, purchaseLineTotalCents);
    const value = valueCents > 0 && ` · ${formatMoney(valueCents)}`;
    // An empty grid means removal only if nothing waits to be distributed. Otherwise the button
    // stays disabled and asks for the quantities, so invoiced goods can't be dropped by leaving
    // the grid blank.
    const canRemove = isInPurchase && toPlace.length === 0;
    const emptyLabel = canRemove ? 'Tirar da compra' : emptyText(piecesLeft > 0 ? known : 0, unit);
    // Received pieces are in the stock figure already and must not count twice. A line of 10 with
    // 6 received adds 4.
    const toCome = roundQty(sumOf(lines, (line) => line.quantity - line.receivedQty));
    const arrival = product?.manageStock && toCome > 0 && stockAfter(product, toCome);

    // In the footer, missing pieces take precedence over the stock forecast, which moves into the
    // body on small screens. Before any quantity is typed there may be no lines, so the cost field
    // shows the costs that the variants would get.
    return (
      <Sheet
        open={open}
        onOpenChange={onOpenChange}
        size="xl"
        title={product?.name ?? 'Grade de compra'}
        description={
          hasGrid && 'Digite quantas peças de cada cor e tamanho. Em branco fica de fora.'
        }
        footer={
          <>
            {missing > 0 && total > 0 ? (
              <p className="mr-auto self-center text-label font-medium text-warning">
                {missing === 1 ? 'Falta' : 'Faltam'} {formatQuantity(missing)} de{' '}
                {formatQuantity(known)}
              </p>
            ) : (
              isDesktop && (
                <p className="mr-auto self-center text-label text-ink-2">
                  {total > 0 ? arrival : hasGrid && 'Nenhuma peça na grade ainda.'}
                </p>
              )
            )}
            <Button size="lg" disabled={!product || (total === 0 && !canRemove)} onClick={confirm}>
              {total > 0 ? (
                <>
                  {verb} {piecesLabel(total, unit)}
                  {value}
                </>
              ) : (
                emptyLabel
              )}
            </Button>
          </>
        }
      >
        {query.isLoadingError && <LoadError flush error={query.error} onRetry={query.refetch} />}
        {query.isPending && <GradeSkeleton label="Carregando grade" />}
        {product && (
          <div className="grid grid-cols-1 gap-5">
            {toPlace.length > 0 && (
              <ul className="grid gap-1 rounded-lg bg-surface-2 px-3.5 py-3 text-label wrap-anywhere">
                {toPlace.map((line) => (
                  <li key={line.key}>Na nota: {invoicedText(line)}</li>
                ))}
              </ul>
            )}
            <div className="grid gap-4 sm:grid-cols-2 sm:items-start">
              <ProductHeader product={product} />
              <CostField
                product={product}
                costs={
                  lines.length > 0
                    ? lines.map((line) => line.unitCostCents)
                    : buyable.map((each) => costCents ?? newCostCents(product, each, before))
                }
                onChange={setCostCents}
              />
            </div>
            {hasGrid ? (
              <GradeFields
                product={product}
                variants={variants}
                quantities={quantities}
                total={total}
                onChange={change}
                onReplace={setQuantities}
              />
            ) : (
              <Field label="Quantidade">
                {(field) => (
                  <QtyInput
                    {...field}
                    aria-label="Quantidade comprada"
                    autoFocus={isDesktop}
                    size="lg"
                    fractional={isFractionalUnit(product.unit)}
                    value={quantities[noVariant] ?? 0}
                    onChange={(quantity) => change(noVariant, quantity)}
                  />
                )}
              </Field>
            )}
            {!isDesktop && arrival && <p className="text-label text-ink-2">{arrival}</p>}
          </div>
        )}
      </Sheet>
    );
  },
);

/**
 * 0 means that no number of pieces can be demanded, either because nothing is to be distributed or
 * because the invoice counts in boxes. With 12 pieces the text is "Distribua as 12 peças".
 */
function emptyText(quantity: number, unit: string): string {
  return quantity === 0 ? 'Digite as quantidades' : `Distribua ${theGoods(quantity, unit)}`;
}

/** Formats a quantity with its article: "as 12 peças", "os 4 m". */
function theGoods(quantity: number, unit: string): string {
  // The article follows the gender of the unit and is plural for anything but exactly 1. The
  // confirmation title puts a "d" in front, which gives "das 12 peças".
  const article = isFeminine(unit) ? 'a' : 'o';
  return `${article}${quantity === 1 ? '' : 's'} ${piecesLabel(quantity, unit)}`;
}

/** Returns the quantity and text of a line on the invoice: "4 peças · GRADE: P/1 M/2 G/1". */
function invoicedText({ quantity, unit, measures, note, description }: PurchaseDraftLine): string {
  // If the user has changed the unit, `quantity` may still be 0. `measures` has the quantity on the invoice.
  const { quantity: bought, unit: boughtIn } =
    quantity > 0 ? { quantity, unit } : (measures?.[0] ?? { quantity, unit });
  // `||` rather than `??`, so that an empty note falls back to the description too.
  return [piecesLabel(bought, boughtIn), note || description].join(' · ');
}

/**
 * `arriving` must exclude what has been received. For a stock of 12 and 4 arriving, the text says
 * from 12 to 16.
 */
function stockAfter({ stock, unit }: Product, arriving: number): string {
  const after = piecesLabel(roundQty(stock + arriving), unit);
  return `Ao receber, o estoque vai de ${formatQuantity(stock)} para ${after}.`;
}

/**
 * Uses the product's own thumbnail if it has no images. "Sem código" appears only if both the code
 * and the category are missing.
 */
function ProductHeader({ product }: { product: Product }) {
  const { name, code, categoryName, manageStock, stock, unit } = product;
  return (
    <div className="flex items-center gap-3">
      <Thumbnail
        name={name}
        src={product.images[0]?.thumbUrl ?? product.thumbUrl}
        size={52}
        rounded="lg"
      />
      <div className="min-w-0 text-label">
        <p className="wrap-anywhere text-ink-2">
          {joined(' · ', [code, categoryName]) || 'Sem código'}
        </p>
        <p className="font-medium">
          {manageStock ? `Estoque atual ${piecesLabel(stock, unit)}` : 'Sem controle de estoque'}
        </p>
      </div>
    </div>
  );
}

interface CostFieldProps {
  product: Product;
  /** Unit costs of the variants. If they differ, the field is empty. A cost that the user types applies to all. */
  costs: readonly number[];
  onChange: (cents: number) => void;
}

function CostField({ product, costs, onChange }: CostFieldProps) {
  // The set merges equal costs: 10,00 and 10,00 leave one value, which is shown, while 11,00 and
  // 40,00 leave two, and the field says "Varia". An empty list counts as a common cost of 0.
  const [value = 0, ...others] = new Set(costs);
  const isCommon = others.length === 0;
  const canViewCost = usePermission('products.view_cost');
  const { lastCostCents, costCents, unit } = product;
  // A cost of 0 is still listed; only null is left out. If neither is known, or the user may not
  // view costs, the hint explains what to type instead.
  const known = [
    lastCostCents !== null && `Última compra ${formatMoney(lastCostCents)}`,
    costCents !== null && `custo médio ${formatMoney(costCents)}`,
  ];
  return (
    <Field
      label={`Custo por ${singularUnit(unit)}`}
      hint={
        isCommon
          ? (canViewCost && joined(' · ', known)) ||
            `O valor de cada ${singularUnit(unit)} na nota, antes do frete.`
          : 'As variações têm custos diferentes. O valor que você digitar vale para todas.'
      }
    >
      {(field) => (
        <MoneyInput
          {...field}
          allowEmpty
          placeholder={isCommon ? '–' : 'Varia'}
          value={isCommon ? value : 0}
          onChange={onChange}
        />
      )}
    </Field>
  );
}
