/*
 * Turns the restock part of a stock report into a card with one row per suggested product or
 * variation. ShortList decides how many rows are visible and hands them back to the render
 * function here, which formats them. The copy button takes another path: it gives the whole report
 * to restockMessage, so the copied text also has the rows that are still collapsed. The planning
 * settings reach the subtitle and the empty state, but don't change the rows.
 */
import {
  countLabel,
  formatNumber,
  formatQuantity,
  type StockCoverageParams,
  type StockInsightsReport,
} from '@torvi/contracts';
import { Badge, Button, Card, CardHeader, cx, toast } from '@torvi/ui';
import { copyToClipboard } from '#core/browser/copyToClipboard.ts';
import { FactLine } from '#core/page/FactLine.tsx';
import { piecesText } from '#core/quantity/quantities.ts';
import { ProductName } from '#core/stock/ProductName.tsx';
import { forecastSettingsText, suggestionNote } from '#features/stock/shared/suggestions.ts';
import Copy from '~icons/ph/copy';
import { ChartEmptyState } from '../shared/ChartEmptyState.tsx';
import { ShortList } from './ShortList.tsx';
import { restockMessage } from './stockTexts.ts';

interface RestockCardProps {
  report: StockInsightsReport;
  /**
   * The settings that the report was requested with. The card doesn't compare the two, so other
   * values would make the subtitle contradict the suggested quantities.
   */
  planning: StockCoverageParams;
  /**
   * Dims the card and marks it as busy. The rows stay visible and the copy button keeps working.
   */
  loading: boolean;
}

/** Lists the products to reorder. A button copies the list as a message to a supplier. */
export function RestockCard({ report, planning, loading }: RestockCardProps) {
  const { days, restock, restockCount } = report;

  // Waits for the result of the copy before it shows a toast, because the message must not claim
  // success when the clipboard was unavailable.
  async function copyList() {
    if (await copyToClipboard(restockMessage(report))) {
      toast.success('Lista copiada!', { description: 'Cole no WhatsApp do seu fornecedor.' });
    } else toast.error('Não foi possível copiar.');
  }

  // The row key joins product and variant, because several variants of one product can be listed.
  // Without a variant it looks like "12/null".
  return (
    <Card
      aria-busy={loading}
      className={cx('min-w-0 transition-opacity duration-200', loading && 'opacity-60')}
    >
      <CardHeader
        title="Reposição sugerida"
        subtitle={forecastSettingsText(days, planning)}
        action={
          restock.length > 0 && (
            <Button variant="outline" size="sm" onClick={copyList}>
              <Copy aria-hidden="true" /> Copiar lista
            </Button>
          )
        }
      />
      {restock.length > 0 ? (
        <ShortList rows={restock} count={restockCount} note={suggestionNote(days)}>
          {(shown) => (
            <ul className="mt-3 grid lg:grid-cols-2">
              {shown.map((line) => (
                <li
                  key={`${line.productId}/${line.variantId}`}
                  className="flex items-center justify-between gap-3 border-t border-line px-4 py-2.5 sm:px-5"
                >
                  <div className="min-w-0">
                    <p className="font-semibold">
                      <ProductName
                        name={line.name}
                        variant={line.variantName}
                        className="font-normal"
                      />
                    </p>
                    <p className="text-caption text-ink-3">
                      <FactLine
                        facts={[
                          `Vendeu ${formatQuantity(line.soldQty)} em ${days} dias (${formatNumber(line.dailyAvg, 2)}/dia)`,
                          `estoque ${formatQuantity(line.stock)}`,
                        ]}
                      />
                    </p>
                  </div>
                  <Badge tone="primary" className="shrink-0 tabular-nums">
                    + {piecesText(line.suggestedQty, line.unit)}
                  </Badge>
                </li>
              ))}
            </ul>
          )}
        </ShortList>
      ) : (
        <div className="p-4 sm:px-5">
          <ChartEmptyState
            title="Nada para repor agora"
            description={`O estoque atual cobre os próximos ${countLabel(planning.targetDays, 'dia', 'dias')} de vendas.`}
          />
        </div>
      )}
    </Card>
  );
}
