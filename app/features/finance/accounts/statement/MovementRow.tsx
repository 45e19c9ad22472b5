/*
 * Draws one movement of a statement as a list row with icon, description, detail line and signed
 * amount. The kind of movement decides the link target, and together with the sign, the count and
 * the fee it decides the icon and the detail text. The sign alone sets the colours.
 */
import { type AccountMovement, countLabel, formatInteger } from '@torvi/contracts';
import { cx, IconTile } from '@torvi/ui';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { useMoney } from '#core/money/useMoney.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import ArrowDownLeft from '~icons/ph/arrow-down-left-bold';
import ArrowUpRight from '~icons/ph/arrow-up-right-bold';
import HandCoins from '~icons/ph/hand-coins-fill';
import Storefront from '~icons/ph/storefront-fill';
import Wallet from '~icons/ph/wallet-fill';

/** Shows a movement in an account's statement. Entries and transfers link to the page where they can be changed. */
export function MovementRow({ movement }: { movement: AccountMovement }) {
  const money = useMoney();
  const { amountCents, description } = movement;
  // Zero counts as money in, here as well as in `iconOf` and `detailOf`. Keep the three
  // comparisons alike, or the colour, arrow and text of an entry could contradict each other.
  const isIn = amountCents >= 0;
  const to = targetOf(movement);
  // Built once, because the linked and the plain row show the same content and differ just in the
  // element around it.
  const content = (
    <>
      <IconTile tone={isIn ? 'success' : 'danger'} className="size-9 rounded-md [&_svg]:size-4.5">
        {iconOf(movement)}
      </IconTile>
      {/* On phones, the amount stands below the description, which may be long. */}
      <span className="grid min-w-0 grow items-center gap-x-3 sm:grid-cols-[minmax(0,1fr)_auto]">
        <span className="min-w-0 wrap-anywhere">
          <span className="line-clamp-3 font-medium">{description}</span>
          <span className="line-clamp-2 text-caption text-ink-3">{detailOf(movement, money)}</span>
        </span>
        <span
          className={cx(
            'font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums',
            isIn && 'text-success',
          )}
        >
          {money(amountCents, { signed: true })}
        </span>
      </span>
    </>
  );
  const classes =
    'flex min-h-15 gap-3 px-4 py-2 max-sm:items-start max-sm:py-2.5 sm:items-center lg:px-5';
  return (
    <li>
      {to ? (
        <Link
          to={to}
          className={`${classes} -outline-offset-2 transition-colors duration-fast hover:bg-surface-2 active:bg-surface-3`}
        >
          {content}
        </Link>
      ) : (
        <div className={classes}>{content}</div>
      )}
    </li>
  );
}

/**
 * A transfer leads to the general transfers page, while an entry passes its id in the query. Null
 * means that the row is no link: this applies to sales, fiado payments and entries without an id.
 */
function targetOf({ kind, entryId }: AccountMovement): string | null {
  if (kind === 'transfer') return paths.transfers;
  if (kind === 'entry' && entryId) return withQuery(paths.entries, { lancamento: entryId });
  return null;
}

/**
 * Sales, fiado and transfers keep their icon in both directions, so for them only the tile colour
 * shows whether money came in or went out. The arrows are left for the remaining kind.
 */
function iconOf({ kind, amountCents }: AccountMovement): ReactNode {
  if (kind === 'sale') return <Storefront />;
  if (kind === 'fiado') return <HandCoins />;
  if (kind === 'transfer') return <Wallet />;
  return amountCents >= 0 ? <ArrowDownLeft /> : <ArrowUpRight />;
}

/** Returns the text below the description: the kind of movement, the number of payments and deducted fees. */
export function detailOf(
  { kind, amountCents, count = 1, feeCents = 0 }: AccountMovement,
  money: (cents: number) => string,
): string {
  // Must come before the switch, so that a count of zero gives this text for whatever kind. A
  // missing count becomes 1 through the default and doesn't end up here.
  if (count === 0) return 'Estorno';
  switch (kind) {
    // The fee is mentioned only if there is one. With a count of 3 and a fee of 450 cents, the
    // text has the sales count, then the formatted fee as already deducted.
    case 'sale': {
      const sales = countLabel(count, 'venda', 'vendas');
      return feeCents === 0 ? sales : `${sales} · taxa de ${money(feeCents)} já descontada`;
    }
    // The number of payments appears from two upwards: a count of 3 gives "Fiado recebido · 3
    // pagamentos", a count of 1 just "Fiado recebido".
    case 'fiado':
      return count > 1 ? `Fiado recebido · ${formatInteger(count)} pagamentos` : 'Fiado recebido';
    case 'transfer':
      return 'Transferência entre contas';
    case 'entry':
      return amountCents >= 0 ? 'Receita recebida' : 'Despesa paga';
  }
}
