/*
 * Lists pairs of products as a grid of cards, at first limited to a fixed number, with a button
 * that reveals the rest. PairFigures shows one pair: its products, the number of joint orders, the
 * confidence in both directions and a text for the lift. The order of the pairs is the caller's.
 */
import {
  countLabel,
  type PairProduct,
  type ProductPair,
  pairDirection,
  percentText,
} from '@torvi/contracts';
import {
  Badge,
  Button,
  Card,
  ProgressBar,
  SectionTitle,
  StaggerItem,
  StaggerList,
} from '@torvi/ui';
import { useState } from 'react';
import { PairAvatar } from '../shared/PairAvatar.tsx';
import { liftText } from './liftText.ts';

/**
 * Fills three rows in the widest layout, which has three columns.
 */
const shownAtFirst = 9;

export function OtherPairs({ pairs }: { pairs: readonly ProductPair[] }) {
  // With 14 pairs, 9 cards appear while the badge and the button say 14. A click sets this to
  // true, slice then gets undefined as its end and returns all 14, and the button goes away. With
  // 9 pairs or fewer there is no button. Nothing here sets it back to false.
  const [showsAll, setShowsAll] = useState(false);
  return (
    <section aria-label="Outros pares" className="grid gap-3">
      <SectionTitle>
        Outros pares <Badge className="ml-1 tabular-nums">{pairs.length}</Badge>
      </SectionTitle>
      <Card>
        <StaggerList as="ul" className="grid sm:grid-cols-2 xl:grid-cols-3">
          {pairs.slice(0, showsAll ? undefined : shownAtFirst).map((pair) => (
            <StaggerItem
              key={`${pair.a.productId}/${pair.b.productId}`}
              as="li"
              className="flex min-w-0 flex-col gap-3 p-4 shadow-[-1px_-1px_0_var(--color-line)] sm:p-5"
            >
              <PairFigures pair={pair} />
            </StaggerItem>
          ))}
        </StaggerList>
      </Card>
      {!showsAll && pairs.length > shownAtFirst && (
        <Button variant="outline" className="justify-self-center" onClick={() => setShowsAll(true)}>
          Ver todos os pares ({pairs.length})
        </Button>
      )}
    </section>
  );
}

/**
 * The key of each card joins both product ids, because one product can be part of several pairs.
 */
function PairFigures({ pair }: { pair: ProductPair }) {
  const { a, b, orders, lift } = pair;
  // The avatar and heading keep the pair's own order of a and b, while the two sentences follow
  // this direction. The second one swaps from and to and must therefore use otherConfidence.
  const { from, to, confidence, otherConfidence } = pairDirection(pair);
  return (
    <>
      <div className="flex items-center justify-between gap-3">
        <PairAvatar a={a} b={b} size={52} />
        <Badge className="tabular-nums">em {countLabel(orders, 'pedido', 'pedidos')}</Badge>
      </div>
      <h3 className="font-semibold">
        {a.name} <span className="font-normal text-ink-3">+</span> {b.name}
      </h3>
      <Confidence from={from} to={to} percent={confidence} />
      <Confidence from={to} to={from} percent={otherConfidence} />
      <p className="mt-auto text-caption text-ink-3">{liftText(lift)}</p>
    </>
  );
}

interface ConfidenceProps {
  from: PairProduct;
  to: PairProduct;
  /**
   * On a scale from 0 to 100, as the bar's maximum shows.
   */
  percent: number;
}

/**
 * The two directions usually differ. If 10 orders contain the first product, 40 the second and 8
 * both, then 80% of the first one's buyers take the second, but 20% the other way round.
 */
const Confidence = ({ from, to, percent }: ConfidenceProps) => (
  <div className="grid gap-1.5">
    <p className="text-ink-2 text-label">
      <b className="font-semibold text-ink tabular-nums">{percentText(percent, 0)}</b> de quem leva{' '}
      {from.name} leva {to.name}
    </p>
    <ProgressBar value={percent} max={100} tone="primary" size="sm" />
  </div>
);
