import { countLabel, type SizeGrid } from '@torvi/contracts';
import { Button, Card, EmptyState, IlloBoxes, lateSheet, Notice } from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import CaretDown from '~icons/ph/caret-down-bold';
import Package from '~icons/ph/package';
import Storefront from '~icons/ph/storefront';
import Tag from '~icons/ph/tag';
import { useSizeGrid } from '../api/analyses.ts';
import { AnalysisTab } from '../shared/AnalysisTab.tsx';
import { PeriodSelect } from '../shared/PeriodSelect.tsx';
import { useIntelligenceParams } from '../useIntelligenceParams.ts';
import { ColorSizeTable } from './ColorSizeTable.tsx';
import type { ScopeKind } from './GridScopeSheet.tsx';
import {
  type GridScope,
  gridScopeFromParams,
  packSizeFromParams,
  usualPackSize,
} from './gridScope.ts';
import { SellThroughCard, ShareCard } from './OptionCards.tsx';
import { PackSuggestionPanel } from './PackSuggestionPanel.tsx';

const GridScopeSheet = lateSheet(async () => (await import('./GridScopeSheet.tsx')).GridScopeSheet);

/** Shows in which proportions sizes and colours sell, as a guide for the next purchase. */
export function GridTab() {
  const { params, update, days, setDays } = useIntelligenceParams();
  const scope = gridScopeFromParams(params);
  const packSize = packSizeFromParams(params);
  const grid = useSizeGrid({ ...scope, days, packSize });
  const [isPicking, setPicking] = useState(false);
  const [kind, setKind] = useState<ScopeKind>('product');
  const isWholeShop = !scope.productId && !scope.categoryId;

  const setScope = ({ productId, categoryId }: GridScope) =>
    update({ produto: productId ?? null, categoria: categoryId ?? null });
  const setPackSize = (size: number) =>
    update({ pacote: size === usualPackSize ? null : String(size) });
  const pickOther = (
    <Button variant="outline" onClick={() => setPicking(true)}>
      Escolher outro
    </Button>
  );
  const showMore = days < 90 && (
    <Button variant="outline" onClick={() => setDays(90)}>
      Ver os últimos 90 dias
    </Button>
  );

  return (
    <>
      <AnalysisTab
        query={grid}
        chart
        otherAction={
          // The product or category in an old link may no longer exist. The error message then has this button, which
          // selects the whole shop.
          !isWholeShop && (
            <Button variant="outline" onClick={() => setScope({})}>
              Loja inteira
            </Button>
          )
        }
        controls={
          <div className="flex min-w-0 flex-wrap items-center gap-2">
            <Button
              variant="outline"
              size="sm"
              className="max-w-full"
              leftIcon={scope.productId ? <Package /> : scope.categoryId ? <Tag /> : <Storefront />}
              onClick={() => setPicking(true)}
            >
              <span className="cut">{grid.data?.scope.name ?? 'Loja inteira'}</span>
              <CaretDown aria-hidden="true" className="size-3" />
            </Button>
            <PeriodSelect value={days} onChange={setDays} />
          </div>
        }
      >
        {(report) =>
          report.totalSold === 0 ? (
            <Nothing
              title="Sem vendas neste período"
              description={
                isWholeShop
                  ? `Nenhuma peça vendida nos últimos ${report.days} dias. A grade ideal aparece com as vendas de produtos que têm tamanho ou cor.`
                  : 'Troque o período ou escolha outro produto ou categoria.'
              }
              action={isWholeShop ? showMore : pickOther}
            />
          ) : (
            <>
              <p className="text-ink-2 text-label">
                {report.scope.name}:{' '}
                <b className="font-semibold text-ink">
                  {countLabel(report.totalSold, 'peça vendida', 'peças vendidas')}
                </b>{' '}
                nos últimos {report.days}&nbsp;dias.
              </p>
              {report.lowData && (
                <Notice tone="warning">
                  Com menos de 10 peças vendidas, a proporção ainda é frágil. Use como pista, não
                  como regra.
                </Notice>
              )}
              {report.options.length > 0 ? (
                <Proportions report={report} packSize={packSize} onPackSize={setPackSize} />
              ) : (
                <Nothing
                  title="Sem tamanho nem cor para comparar"
                  description="A grade usa as variações dos produtos (Tamanho, Cor). Cadastre as variações para ver a proporção."
                  action={pickOther}
                />
              )}
            </>
          )
        }
      </AnalysisTab>
      <GridScopeSheet
        open={isPicking}
        onOpenChange={setPicking}
        kind={kind}
        onKindChange={setKind}
        onPick={setScope}
      />
    </>
  );
}

interface ProportionsProps {
  report: SizeGrid;
  packSize: number;
  onPackSize: (size: number) => void;
}

function Proportions({ report, packSize, onPackSize }: ProportionsProps) {
  const { options, suggestion, crossTable } = report;
  return (
    <>
      {suggestion && (
        <PackSuggestionPanel suggestion={suggestion} packSize={packSize} onPackSize={onPackSize} />
      )}
      <div className="grid grid-cols-1 gap-4 lg:grid-cols-2">
        {options.map((option) => [
          <ShareCard key={option.name} option={option} />,
          option.kind !== 'other' && (
            <SellThroughCard key={`${option.name} sold`} option={option} />
          ),
        ])}
      </div>
      {crossTable && <ColorSizeTable table={crossTable} />}
      <p className="max-w-prose text-caption text-ink-3">
        Tamanho que ficou esgotado vende menos do que venderia. Se um tamanho faltou no período,
        considere comprar um pouco mais dele.
      </p>
    </>
  );
}

interface NothingProps {
  title: string;
  description: string;
  action: ReactNode;
}

const Nothing = ({ title, description, action }: NothingProps) => (
  <Card>
    <EmptyState
      illustration={<IlloBoxes />}
      title={title}
      description={description}
      actions={action}
    />
  </Card>
);
