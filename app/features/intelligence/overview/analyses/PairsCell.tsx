/*
 * Presents the first pair of products bought together, with the share of buyers of one who also
 * take the other. The period is the usual one of the pairs tab, whatever the overview shows.
 * Without a pair, the text states how many joint orders are needed.
 */
import { countLabel, type ProductPair, pairDirection, percentText } from '@torvi/contracts';
import { useAffinities } from '../../api/analyses.ts';
import { PairAvatar } from '../../shared/PairAvatar.tsx';
import { intelligenceHref, usualDays } from '../../tabs.ts';
import { AnalysisCell } from './AnalysisCell.tsx';

export function PairsCell() {
  const pairs = useAffinities(usualDays.juntos);
  // Compared with undefined rather than tested for truth, because 0 is a loaded result and belongs
  // in the subtitle.
  const count = pairs.data?.pairsCount;
  return (
    <AnalysisCell
      title="Compram juntos"
      subtitle={
        count === undefined
          ? 'Peças que saem no mesmo pedido'
          : `${countLabel(count, 'par', 'pares')} em ${usualDays.juntos} dias`
      }
      to={intelligenceHref('juntos')}
      cta="Ver os pares"
      query={pairs}
    >
      {({ items: [first], minPairOrders }) =>
        first ? (
          <FirstPair pair={first} />
        ) : (
          <p className="text-pretty text-ink-2">
            Os pares aparecem quando duas peças saem juntas em {minPairOrders} pedidos ou mais.
          </p>
        )
      }
    </AnalysisCell>
  );
}

function FirstPair({ pair }: { pair: ProductPair }) {
  // The share holds in one direction, so from and to must be used together with this confidence.
  // Naming a and b of the pair directly could turn the statement around.
  const { from, to, confidence } = pairDirection(pair);
  return (
    <div className="grid gap-3.5">
      <PairAvatar a={from} b={to} size={48} />
      <p className="text-body text-pretty">
        <b className="font-semibold tabular-nums">{percentText(confidence, 0)}</b> de quem leva{' '}
        {from.name} leva {to.name}
      </p>
    </div>
  );
}
