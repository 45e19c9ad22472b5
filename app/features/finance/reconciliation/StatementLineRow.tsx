/*
 * Shows one statement line as a list item, with the bank's data first and what can be done about
 * it beside or below. The line's status picks the second part: a pending line gets a suggestion
 * and, for users who may manage, action buttons, while other lines go to `TreatedLine`. Both
 * `Suggestion` and `PendingActions` judge the line by `autoSuggestion` and `likelySuggestions`, so
 * the text and the highlighted button agree. Matching and ignoring are sent from the row itself.
 * Choosing and creating are passed up to the parent together with the row's own ignore function,
 * so ignoring from a sheet behaves as it does from the row.
 */
import { countLabel, type StatementLine, suggestionKindLabels } from '@torvi/contracts';
import { Badge, Button, cx, IconTile, RowMenu, toast, useIsDesktop } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { useToday } from '#core/session/useToday.ts';
import ArrowDownLeft from '~icons/ph/arrow-down-left-bold';
import ArrowUpRight from '~icons/ph/arrow-up-right-bold';
import { useStatementMutations } from '../api/statements.ts';
import {
  fitPercent,
  likelySuggestions,
  lineDay,
  lineName,
  matchRequestOf,
  suggestionDay,
  suggestionStatusText,
} from './suggestionTexts.ts';
import { TreatedLine } from './TreatedLine.tsx';
import { unmatchLine } from './unmatchLine.ts';

/** Opens a sheet for a line. The sheet calls `ignore` if the user decides to ignore the line. */
type OpenLine = (line: StatementLine, ignore: () => void) => void;

interface StatementLineRowProps {
  line: StatementLine;
  /**
   * Without it, a pending line still shows its suggestion but no actions, and a treated line has
   * no undo button.
   */
  canManage: boolean;
  /** True: the list is reloading, so it may not show the latest changes yet. */
  isBeingRead: boolean;
  /**
   * The row passes its `leaveOut` as the second argument, here and in `onCreate`.
   */
  onChoose: OpenLine;
  onCreate: OpenLine;
}

/** Shows a bank statement line, and beside it the suggested or matched entry. */
export function StatementLineRow({ line, canManage, ...row }: StatementLineRowProps) {
  const money = useMoney();
  const { amountCents, description, status } = line;
  // The sign gives the direction: -3590 went out of the bank account, 3590 came in. Zero counts as
  // incoming.
  const isIncoming = amountCents >= 0;
  // Some bank statements contain future movements. Before its date, such a line can only be ignored, not matched with
  // an entry.
  const isToCome = line.postedAt.slice(0, 10) > useToday();
  return (
    <li
      data-row-name={lineName(line, money)}
      className="grid grid-cols-1 gap-3 px-4 py-4 sm:px-5 xl:grid-cols-2 xl:gap-x-6"
    >
      <div className="flex items-start gap-3">
        <IconTile
          tone={isIncoming ? 'success' : 'danger'}
          className="size-9 rounded-lg [&_svg]:size-4"
        >
          {isIncoming ? <ArrowDownLeft /> : <ArrowUpRight />}
        </IconTile>
        <div className="min-w-0 grow wrap-anywhere">
          <div className="flex items-baseline justify-between gap-3">
            <p className="text-caption whitespace-nowrap text-ink-2">
              {lineDay(line)}
              <span className="sr-only">
                {isIncoming ? ' · Entrada no banco' : ' · Saída no banco'}
              </span>
            </p>
            <span
              className={cx(
                'shrink-0 font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums',
                isIncoming && 'text-success',
              )}
            >
              {money(amountCents, { signed: true })}
            </span>
          </div>
          {/* The bank's description has a row of its own, since similar lines often differ only at the end of this
              text. */}
          <p title={description || undefined} className="line-clamp-3 font-medium">
            {description || 'Sem descrição'}
          </p>
        </div>
      </div>
      {status === 'pending' ? (
        <>
          {isToCome ? (
            <p className="self-center text-label text-ink-2">
              Disponível a partir de {lineDay(line)}
            </p>
          ) : (
            <Suggestion line={line} />
          )}
          {canManage && <PendingActions line={line} isToCome={isToCome} {...row} />}
        </>
      ) : (
        <TreatedLine line={line} canManage={canManage} isBeingRead={row.isBeingRead} />
      )}
    </li>
  );
}

function Suggestion({ line }: { line: StatementLine }) {
  const money = useMoney();
  const best = line.autoSuggestion;
  const suggestions = likelySuggestions(line);
  // The line's amount is signed and a suggestion's is compared as a positive number, so -3590
  // equals a suggestion of 3590. Only the first suggestion is checked, which makes the order from
  // `likelySuggestions` matter. An empty list gives `undefined` here, and therefore false.
  const isEqual = suggestions[0]?.amountCents === Math.abs(line.amountCents);
  // Without one best suggestion, the text only says what kind of choice is left. Three
  // suggestions, the first with an equal amount, read as candidates with the same value; a single
  // one with another amount ends in "ela", and two or more in "uma delas". With none, the user is
  // told to create an entry or ignore the line.
  if (!best) {
    const count = suggestions.length;
    return (
      <p className="self-center text-label text-ink-2">
        {count > 0
          ? isEqual
            ? `${countLabel(count, 'candidato', 'candidatos')} com o mesmo valor. Escolha qual é.`
            : `${countLabel(count, 'conta', 'contas')} com outro valor. Veja se é ${count === 1 ? 'ela' : 'uma delas'}.`
          : 'Nada com este valor perto desta data. Lance (transferência, tarifa, juros) ou ignore.'}
      </p>
    );
  }
  return (
    <div className="rounded-lg bg-surface-2 px-3.5 py-2.5 wrap-anywhere">
      <div className="flex items-center justify-between gap-2">
        <p className="text-caption text-ink-2">Sugestão · {suggestionKindLabels[best.kind]}</p>
        <Badge
          tone="success"
          title={`${isEqual ? 'Mesmo valor' : 'Valor próximo'} e mesmo sentido. Quanto mais perto a data, mais combina.`}
        >
          Combina {fitPercent(best)}%
        </Badge>
      </div>
      <p className="font-medium">{best.description}</p>
      <p className="text-caption text-ink-2">
        {suggestionDay(best)} · {money(best.amountCents)} · {suggestionStatusText(best)}
      </p>
    </div>
  );
}

/**
 * `canManage` is left out because the row renders these actions only when it is true.
 */
interface PendingActionsProps extends Omit<StatementLineRowProps, 'canManage'> {
  /**
   * Worked out in the row by comparing the first ten characters of `postedAt` with today as text.
   * That works because year, month and day stand in this order: '2025-03-21' > '2025-03-20'.
   */
  isToCome: boolean;
}

function PendingActions({ line, isToCome, isBeingRead, onChoose, onCreate }: PendingActionsProps) {
  const isDesktop = useIsDesktop();
  const name = lineName(line, useMoney());
  const { match, ignore, unmatch } = useStatementMutations();
  const best = line.autoSuggestion;
  const chooseLabel = best ? 'Escolher outro' : 'Escolher';
  // Decides which button is highlighted. With a best suggestion it is "Conciliar"; with only
  // likely ones it is "Escolher"; with neither, this is true and "Lançar" gets the highlight.
  const isUnknown = !best && likelySuggestions(line).length === 0;
  const isDone = match.isSuccess || ignore.isSuccess;
  // After a success nothing is pending any more, but the old list still shows this line until it
  // has reloaded. The buttons stay off during that time, so the same line isn't handled twice.
  // Once the reload ends they work again if the line is still here, for example after an undo.
  // `unmatch` counts too, because the toast's undo runs through this row's mutation.
  const disabled =
    match.isPending || ignore.isPending || unmatch.isPending || (isDone && isBeingRead);

  // Shared by the button, the menu and the sheets that the parent opens, so each of them gives the
  // same toast with its undo action.
  const leaveOut = () =>
    ignore.mutate(line.id, {
      onSuccess: () =>
        void toast('Linha ignorada', {
          // With a fixed id, a new toast replaces the last one. Several toasts would cover the next lines.
          id: 'line-ignored',
          action: { label: 'Desfazer', onClick: () => unmatchLine(line, unmatch) },
        }),
    });

  // Built once for two places: alone in a future line, and last in the full row of buttons. When
  // the menu is shown instead, its own item calls `leaveOut`.
  const ignoreButton = (
    <Button
      size="sm"
      variant="ghost"
      aria-label={`Ignorar ${name}`}
      disabled={disabled}
      onClick={leaveOut}
    >
      Ignorar
    </Button>
  );
  const rowClasses = 'flex flex-wrap items-center gap-2 xl:col-span-2 xl:justify-end';
  // This return has to come before the other buttons, since a future line must offer neither
  // matching nor creating.
  if (isToCome) return <div className={rowClasses}>{ignoreButton}</div>;

  return (
    <div className={rowClasses}>
      {best && (
        <Button
          size="sm"
          variant="soft"
          aria-label={`Conciliar ${name} com ${best.description}`}
          loading={match.isPending}
          disabled={disabled}
          onClick={() => match.mutate({ id: line.id, ...matchRequestOf(best) })}
        >
          Conciliar
        </Button>
      )}
      <Button
        size="sm"
        variant={best || isUnknown ? 'outline' : 'soft'}
        aria-label={`${chooseLabel} para ${name}`}
        disabled={disabled}
        onClick={() => onChoose(line, leaveOut)}
      >
        {chooseLabel}
      </Button>
      {best && !isDesktop ? (
        <RowMenu
          label={`Mais ações da linha ${name}`}
          variant="outline"
          size="sm"
          disabled={disabled}
          items={[
            { label: 'Lançar', onSelect: () => onCreate(line, leaveOut) },
            { label: 'Ignorar', onSelect: leaveOut },
          ]}
        />
      ) : (
        <>
          <Button
            size="sm"
            variant={isUnknown ? 'soft' : 'outline'}
            aria-label={`Lançar ${name}`}
            disabled={disabled}
            onClick={() => onCreate(line, leaveOut)}
          >
            Lançar
          </Button>
          {ignoreButton}
        </>
      )}
    </div>
  );
}
