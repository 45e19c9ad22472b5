/*
 * Draws one entry as a list item with an optional checkbox, a large button holding its details,
 * and an optional pay button. The caller controls it fully: `isSelected` and `onPay` switch the
 * checkbox and the pay column on or off by being undefined or not. On phones, a visible checkbox
 * also changes what a tap on the row does. `EntryFacts` supplies the small second line, whose
 * content depends on the screen size and on whether the entry has a category.
 */
import type { FinanceEntry } from '@torvi/contracts';
import { Badge, Button, Checkbox, cx, IconTile } from '@torvi/ui';
import ArrowDownLeft from '~icons/ph/arrow-down-left-bold';
import ArrowUpRight from '~icons/ph/arrow-up-right-bold';
import LinkIcon from '~icons/ph/link';
import Lock from '~icons/ph/lock-simple';
import { EntryAmount } from '../shared/EntryAmount.tsx';
import { entryStatusBadge } from '../shared/entryTexts.ts';

interface EntryRowProps {
  entry: FinanceEntry;
  isDesktop: boolean;
  /** Undefined: the row has no checkbox. */
  isSelected: boolean | undefined;
  onSelect: () => void;
  onOpen: () => void;
  /** Undefined: the member has no permission to pay entries. */
  onPay: (() => void) | undefined;
}

export function EntryRow({ entry, isDesktop, isSelected, onSelect, onOpen, onPay }: EntryRowProps) {
  // `lockedReason` is null for an entry that isn't locked; otherwise its text disables the pay
  // button and becomes the button's tooltip. A reconciled entry shows the link icon only, even if
  // it is locked too, so there is at most one mark beside the description.
  const { type, description, displayStatus, lockedReason, reconciled, status } = entry;
  const isIncome = type === 'income';
  // The same action is named after the direction of the money: income is received, an expense is
  // paid.
  const payLabel = isIncome ? 'Receber' : 'Pagar';
  const badge = entryStatusBadge(displayStatus, type);
  // Compares with undefined rather than testing truthiness, because false means an unselected row
  // that still needs its checkbox.
  const isSelecting = isSelected !== undefined;
  // Makes the pay button stand out for entries that are overdue or due today. Selected rows go
  // without this emphasis, as their background is already tinted.
  const isDue = displayStatus === 'overdue' || displayStatus === 'due_today';

  // On phones in selection mode, the whole row toggles the entry, and the type icon gives up its
  // grid column to the text, which then spans two. Desktops always open the entry on a click and
  // select through the checkbox alone. The pay column keeps its fixed width even when the entry
  // isn't pending and has no button, so the amounts stay aligned from row to row.
  return (
    <li
      className={cx(
        'flex items-stretch gap-3 px-4 transition-colors duration-fast hover:bg-surface-2 lg:px-5',
        isSelected && 'bg-primary-soft hover:bg-primary-soft',
      )}
    >
      {isSelecting && (
        <Checkbox
          aria-label={`Selecionar ${description}`}
          checked={isSelected}
          onCheckedChange={onSelect}
          className="shrink-0 max-lg:w-9 max-lg:justify-center max-lg:pt-4.5 lg:items-center"
        />
      )}
      <button
        type="button"
        onClick={isSelecting && !isDesktop ? onSelect : onOpen}
        className="grid min-h-15 min-w-0 grow grid-cols-[auto_minmax(0,1fr)_auto] gap-x-3 -mx-2 px-2 py-2.75 text-left -outline-offset-2 max-lg:grid-rows-[auto_1fr] lg:grid-cols-[auto_minmax(0,1fr)_7rem_8.75rem] lg:items-center lg:py-2"
      >
        {(isDesktop || !isSelecting) && (
          <IconTile
            tone={isIncome ? 'success' : 'neutral'}
            className={cx(
              'size-9 max-lg:row-span-2 rounded-md [&_svg]:size-4',
              !isIncome && 'text-danger',
            )}
          >
            {isIncome ? <ArrowDownLeft /> : <ArrowUpRight />}
          </IconTile>
        )}
        <span
          className={cx('min-w-0 max-lg:row-span-2', !isDesktop && isSelecting && 'col-span-2')}
        >
          <span className="flex items-center gap-1.5 font-medium">
            <span className="line-clamp-3 wrap-anywhere lg:line-clamp-2">{description}</span>
            {reconciled && <LinkIcon aria-label="Conciliado" className={markClasses} />}
            {lockedReason && !reconciled && <Lock aria-label="Travado" className={markClasses} />}
          </span>
          <EntryFacts entry={entry} isDesktop={isDesktop} />
        </span>
        <Badge
          tone={badge.tone}
          className="max-lg:col-start-3 max-lg:row-start-2 max-lg:mt-0.5 max-lg:h-5 max-lg:self-start max-lg:justify-self-end lg:justify-self-start"
        >
          {badge.label}
        </Badge>
        <EntryAmount
          entry={entry}
          className={cx(
            'text-right text-figure-md max-lg:col-start-3 max-lg:row-start-1',
            status === 'paid' && !isIncome && 'text-ink-2',
          )}
        />
      </button>
      {isDesktop && onPay && (
        <span className="flex w-23 shrink-0 items-center justify-end">
          {status === 'pending' && (
            <Button
              size="sm"
              variant={isDue && !isSelected ? 'soft' : 'outline'}
              className="w-21"
              disabled={lockedReason !== null}
              title={lockedReason ?? undefined}
              aria-label={`${payLabel} ${description}`}
              onClick={onPay}
            >
              {payLabel}
            </Button>
          )}
        </span>
      )}
    </li>
  );
}

/**
 * Shared by both marks. Being declared below `EntryRow` does no harm, since it is read only when a
 * row renders, after the module has been evaluated.
 */
const markClasses = 'size-4 shrink-0 text-ink-3';

/**
 * Shows the entry's category, account, supplier or payer, and installment. Phones leave out the account, and show the
 * supplier or payer only if there is no category.
 */
function EntryFacts({ entry, isDesktop }: Pick<EntryRowProps, 'entry' | 'isDesktop'>) {
  const { categoryId, categoryName, categoryColor, installment, installments } = entry;
  // The supplier's name comes first; the free counterparty is used only if that name is null or
  // undefined.
  const party = entry.supplierName ?? entry.counterparty;
  // Conditions that fail leave false, null or an empty value in the array, and the filter removes
  // these so that no stray separators appear. An installment is shown only if there are several: 2
  // of 5 gives "2/5", while 1 of 1 gives nothing. On a phone, an entry with a category thus shows
  // at most the category and the installment.
  const facts = [
    isDesktop && entry.accountName,
    (isDesktop || !categoryId) && party,
    installment && (installments ?? 0) > 1 && `${installment}/${installments}`,
  ].filter(Boolean);
  return (
    <span className="flex items-center gap-1.5 text-caption text-ink-3">
      {categoryId ? (
        <>
          <span
            aria-hidden="true"
            style={{ backgroundColor: categoryColor ?? 'var(--color-ink-3)' }}
            className="size-2 shrink-0 rounded-full"
          />
          <span className="cut">{[categoryName, ...facts].join(' · ')}</span>
        </>
      ) : (
        <span className="cut">
          <span className="font-semibold text-warning">Sem categoria</span>
          {facts.map((fact) => ` · ${fact}`)}
        </span>
      )}
    </span>
  );
}
