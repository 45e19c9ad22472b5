/*
 * Presents one pair as a sentence, "x% of those who take one also take the other", beside a small
 * sketch of the catalogue page. `pairDirection` decides which product the sentence starts from,
 * and the avatars, the caption and the sketch all use that same `from` and `to`, so they can't
 * contradict each other. The caller chooses the pair; nothing is compared with other pairs here.
 */
import {
  countLabel,
  type PairProduct,
  type ProductPair,
  pairDirection,
  percentText,
} from '@torvi/contracts';
import { Eyebrow, Highlight, Thumbnail } from '@torvi/ui';
import LinkSimple from '~icons/ph/link-simple-fill';
import { PairAvatar } from '../shared/PairAvatar.tsx';
import { liftText } from './liftText.ts';

/** Shows the strongest pair of products, and how the catalogue offers them together. */
export function StrongestPair({ pair }: { pair: ProductPair }) {
  // The direction with the higher confidence wins: with 12 from a to b and 40 from b to a, `from`
  // is b and the text says 40%. On a tie, a comes first. Orders and lift are read from `pair`
  // itself because they are the same in both directions.
  const { from, to, confidence } = pairDirection(pair);
  return (
    <section
      data-theme="dark"
      aria-label="Par mais forte"
      className="grid items-center gap-x-8 gap-y-5 rounded-3xl bg-dark p-5 ink-glow md:grid-cols-[minmax(0,1fr)_18.75rem]"
    >
      <div className="grid items-center gap-x-8 gap-y-5 xl:grid-cols-[auto_minmax(0,1fr)]">
        <PairAvatar a={from} b={to} size={76} onDark />
        <div className="grid gap-2.5">
          <Eyebrow>
            <LinkSimple aria-hidden="true" className="size-4 text-accent" /> Par mais forte
          </Eyebrow>
          <h2 className="font-medium text-heading">
            <Highlight>{percentText(confidence, 0)}</Highlight> de quem leva {from.name} também leva{' '}
            {to.name}
          </h2>
          <p className="text-ink-2">
            Juntas em {countLabel(pair.orders, 'pedido', 'pedidos')}. {liftText(pair.lift)}. Monte
            um look com as duas e ofereça no balcão.
          </p>
        </div>
      </div>
      <figure className="grid max-w-75 gap-2">
        <CatalogPreview from={from} to={to} />
        <figcaption className="text-caption text-ink-2">
          No catálogo, quem abre {from.name} já vê {to.name} em “Complete o look”.
        </figcaption>
      </figure>
    </section>
  );
}

/**
 * Shows a sketch of a product's page in the catalogue, with the other product offered below. Like the catalogue itself,
 * it is always in the light theme.
 */
function CatalogPreview({ from, to }: { from: PairProduct; to: PairProduct }) {
  // The sketch sets its own theme because it sits inside a section with the dark one. It is hidden
  // from screen readers, for whom the caption beside it already says the same. The grey blocks are
  // plain placeholders, and only the highlighted tile shows a real offer.
  return (
    <div
      data-theme="light"
      aria-hidden="true"
      className="grid gap-2.5 rounded-2xl bg-surface p-3 text-ink"
    >
      <div className="flex items-center gap-2.5">
        <Thumbnail name={from.name} src={from.imageUrl} size={40} rounded="lg" />
        <div className="grid min-w-0 grow gap-1.5">
          <p className="cut font-medium text-caption">{from.name}</p>
          <span className="h-2 w-16 rounded-full bg-surface-3" />
        </div>
      </div>
      <p className="font-semibold text-caption">Complete o look</p>
      <div className="grid grid-cols-3 gap-2">
        <div className="min-w-0">
          <div className="aspect-square rounded-lg ring-2 ring-primary">
            <Thumbnail name={to.name} src={to.imageUrl} size="fill" rounded="lg" />
          </div>
          <p className="mt-1.5 line-clamp-2 text-micro tracking-normal">{to.name}</p>
        </div>
        <span className="aspect-square rounded-lg bg-surface-3" />
        <span className="aspect-square rounded-lg bg-surface-3" />
      </div>
    </div>
  );
}
