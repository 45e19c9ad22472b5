/*
 * Shows the sale prices of the goods in a purchase next to their new costs and sends the prices
 * that the user changes. The outer card loads the preview and chooses between error, skeleton,
 * empty hint and editor. The editor keeps just the entered prices, by row key, and derives
 * everything else from them and the preview on each render: changed rows, advice, status text and
 * buttons. Applying sends the changed rows in one request; success clears the entries, so the
 * inputs show the current prices of the preview again.
 */
import {
  countLabel,
  type PricePreviewRow,
  type PricingSettings,
  priceRoundingLabels,
  totalChargesPercent,
} from '@torvi/contracts';
import {
  Button,
  buttonClasses,
  Card,
  CardBody,
  CardHeader,
  cx,
  ListSkeleton,
  toast,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import GearSix from '~icons/ph/gear-six';
import Info from '~icons/ph/info-fill';
import Tag from '~icons/ph/tag';
import Warning from '~icons/ph/warning-fill';
import { useApplyPurchasePrices } from '../api/prices.ts';
import { usePurchasePricePreview } from '../api/purchases.ts';
import { PriceList, PriceTable } from './PriceRows.tsx';
import { formatMarginPercent, priceAdviceCents } from './priceFacts.ts';
import { buildPriceRows, type PriceRow } from './priceRows.ts';

interface PurchasePricesCardProps {
  purchaseId: string;
  /** True: highlights the card, because goods have just been received. */
  highlight: boolean;
}

/** Compares the sale prices with the costs of a purchase, suggests new prices and lets the user set them. */
export function PurchasePricesCard({ purchaseId, highlight }: PurchasePricesCardProps) {
  const isDesktop = useIsDesktop();
  // Without this permission `adjust` is false, which React renders as nothing, so neither place
  // for the link needs its own check.
  const canAdjust = usePermission('settings.manage');
  const preview = usePurchasePricePreview(purchaseId, true);
  const settings = preview.data?.settings;
  const adjust = canAdjust && (
    <Link
      to={paths.priceSettings}
      className={buttonClasses(isDesktop ? { variant: 'ghost', size: 'sm' } : { variant: 'link' })}
    >
      <GearSix aria-hidden="true" />
      Ajustar Formação de preço
    </Link>
  );

  // The order of the cases matters: a failed first load has no data either, and would show the
  // skeleton forever if the error weren't tested first.
  return (
    <Card
      id="precos-da-compra"
      className={cx(
        'link-target transition-shadow duration-slow',
        highlight && 'ring-2 ring-primary',
      )}
    >
      <CardHeader
        className="pb-4"
        title={
          <span className="flex items-center gap-2">
            <Tag aria-hidden="true" className="size-5 shrink-0 text-ink-3" />
            Preços de venda com o custo novo
          </span>
        }
        subtitle={
          <>
            {settings
              ? rulesInWords(settings)
              : 'Compare o custo médio novo com o preço que você pratica.'}
            {!isDesktop && adjust && <span className="mt-1.5 block">{adjust}</span>}
          </>
        }
        action={isDesktop && adjust}
      />
      {preview.isLoadingError ? (
        <LoadError flush error={preview.error} onRetry={preview.refetch} />
      ) : !preview.data ? (
        <ListSkeleton rows={3} />
      ) : preview.data.rows.length === 0 ? (
        <CardBody className="pt-0 text-ink-2">
          Vincule os itens ao cadastro para ver os preços sugeridos.
        </CardBody>
      ) : (
        <NewPrices purchaseId={purchaseId} preview={preview.data} />
      )}
    </Card>
  );
}

/**
 * Sums up the pricing settings in one sentence: target margin, whether it is measured on the cost
 * or on the sale, total charges and rounding. The rounding label is put in lower case because it
 * stands in the middle of the sentence.
 */
function rulesInWords(settings: PricingSettings): string {
  const target = formatMarginPercent(settings.targetMarginPercent);
  const base = settings.marginMode === 'cost' ? 'o custo' : 'a venda';
  const charges = formatMarginPercent(totalChargesPercent(settings));
  const rounding = priceRoundingLabels[settings.rounding].toLowerCase();
  return `Margem alvo de ${target} sobre ${base}, encargos de ${charges}, ${rounding}.`;
}

interface NewPricesProps {
  purchaseId: string;
  /**
   * Excludes undefined, because the editor is rendered only after the preview has loaded.
   */
  preview: NonNullable<ReturnType<typeof usePurchasePricePreview>['data']>;
}

function NewPrices({ purchaseId, preview }: NewPricesProps) {
  'use memo';
  const { targetMarginPercent } = preview.settings;
  const rows = buildPriceRows(preview.rows);
  // Holds entries only for rows that the user has touched. An untouched row has no key here and
  // follows the current price, even after the preview changes.
  const [typed, setTyped] = useState<Readonly<Record<string, number>>>({});
  const setOne = (key: string, cents: number) =>
    setTyped((before) => ({ ...before, [key]: cents }));
  // `??` keeps an entered 0 as 0; `||` would jump back to the current price while the user clears
  // the input.
  const newPriceOf = (row: PriceRow) => typed[row.key] ?? row.currentPrice;

  // What will be sent. With a current price of 20_00, an entry of 25_00 counts, while 20_00
  // changes nothing and 0 is not accepted as a price.
  const changed = rows.filter((row) => newPriceOf(row) !== row.currentPrice && newPriceOf(row) > 0);
  // Rows whose current price misses the target margin and that have a suggestion. Entering a price
  // doesn't shorten this list, because the advice is based on the current price.
  const advised = rows.flatMap((row) => {
    const advice = priceAdviceCents(row, targetMarginPercent);
    return advice === null ? [] : [{ row, advice }];
  });
  // Advice that isn't in the input yet. The button for all suggestions needs at least two of
  // these, since a single one can be taken over in its row. Clicking it also replaces prices typed
  // by hand in the advised rows, but leaves other entries alone.
  const usable = advised.filter(({ row, advice }) => advice !== newPriceOf(row));
  const isBelowCost = rows.some(({ belowCost }) => belowCost);

  const apply = useApplyPurchasePrices(purchaseId);
  // Sends each changed row with its product and variant. Entries are cleared only on success, so a
  // failed request leaves them in place for another try. The rows are inert while the request
  // runs; otherwise, a price typed in the meantime would be lost when the entries are cleared.
  const send = () =>
    apply.mutate(
      {
        items: changed.map((row) => ({
          productId: row.productId,
          variantId: row.variantId,
          priceCents: newPriceOf(row),
        })),
      },
      {
        // `updated` may be 0 although rows were sent, and then the message says that the prices
        // were already like this.
        onSuccess({ updated }) {
          setTyped({});
          if (updated === 0) toast.success('Os preços já estavam assim.');
          else {
            toast.success(countLabel(updated, 'preço atualizado', 'preços atualizados'), {
              description: 'Já valem no PDV e no catálogo.',
            });
          }
        },
      },
    );

  // Both layouts get the same props and the entries live in this component, so they survive a
  // switch between table and list when the window is resized.
  const Rows = useIsDesktop() ? PriceTable : PriceList;
  return (
    <>
      <div inert={apply.isPending}>
        <Rows
          rows={rows}
          targetPercent={targetMarginPercent}
          newPriceOf={newPriceOf}
          onChange={setOne}
        />
      </div>
      <footer className="flex flex-wrap items-center justify-end gap-x-3 gap-y-3 border-t border-line px-4 py-4 sm:px-5">
        <p role="status" className="flex min-w-60 flex-1 items-start gap-2 text-label text-ink-2">
          {isBelowCost ? (
            <Warning aria-hidden="true" className="mt-px size-4.5 shrink-0 text-danger" />
          ) : (
            <Info aria-hidden="true" className="mt-px size-4.5 shrink-0 text-primary-strong" />
          )}
          {stateInWords(changed.length, advised.length, preview.rows)}
        </p>
        <div className="flex gap-2 max-sm:w-full max-sm:*:grow max-sm:*:px-3">
          {usable.length > 1 && (
            <Button
              variant="outline"
              disabled={apply.isPending}
              onClick={() =>
                setTyped((before) => ({
                  ...before,
                  ...Object.fromEntries(advised.map(({ row, advice }) => [row.key, advice])),
                }))
              }
            >
              Usar as sugestões
            </Button>
          )}
          <Button disabled={changed.length === 0} loading={apply.isPending} onClick={send}>
            Aplicar preços
          </Button>
        </div>
      </footer>
    </>
  );
}

/**
 * Returns the most urgent sentence: prices waiting to be applied, then products below the target,
 * then a message from the preview. With 2 changed and 5 below the target, only the 2 are
 * mentioned.
 */
function stateInWords(
  changed: number,
  belowTarget: number,
  goods: readonly PricePreviewRow[],
): string {
  if (changed > 0) return `${countLabel(changed, 'preço novo', 'preços novos')} para aplicar.`;
  if (belowTarget > 0) {
    const products = countLabel(belowTarget, 'produto ficou', 'produtos ficaram');
    return `${products} abaixo da margem alvo. Use a sugestão ou digite o preço.`;
  }
  // Takes the first row with a message. If its average cost is unknown, a request to enter the
  // cost replaces the message. Without such a row, the optional chain gives undefined, which isn't
  // null, so the text falls through to the sentence that the margin is covered.
  const withMessage = goods.find(({ suggestionMessage }) => suggestionMessage !== null);
  if (withMessage?.averageCostCents === null) {
    return 'Informe o custo que falta para conferir a margem.';
  }
  return (
    withMessage?.suggestionMessage ?? 'Os preços atuais já cobrem a margem alvo com o custo novo.'
  );
}
