/*
 * Lets the user pick what a bank statement line stands for. Candidates come from two places: the
 * suggestions carried by the line itself, and the entries loaded by useMatchableEntries, which are
 * split by whether their amount equals the bank's or is merely close. Whichever list is used, the
 * click ends in the same request, and its success closes the sheet. While that request runs, the
 * candidates are disabled, so a second one can't be chosen.
 */
import {
  type FinanceEntry,
  formatDayMonth,
  isLikeAmount,
  joined,
  type StatementLine,
  type StatementMatchInput,
  suggestionKindLabels,
} from '@torvi/contracts';
import { ListSkeleton, Notice, Sheet, toast } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { useMatchableEntries, useStatementMutations } from '../api/statements.ts';
import { entryStatusBadge } from '../shared/entryTexts.ts';
import {
  fitPercent,
  lineSummary,
  matchRequestOf,
  ofSeveralSales,
  suggestionDay,
  suggestionStatusText,
} from './suggestionTexts.ts';

interface MatchChooserSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  line: StatementLine;
  /**
   * Shown inside the notice about several sales, which appears only for lines with money coming
   * in.
   */
  ignoreButton: ReactNode;
}

/**
 * Entries with another amount than the bank line are offered in two lists, paid and pending. This is the maximum length
 * of each list.
 */
const mostOfOtherAmount = 10;

/** Selects the entry or sale that belongs to a bank statement line. */
export function MatchChooserSheet({
  open,
  onOpenChange,
  line,
  ignoreButton,
}: MatchChooserSheetProps) {
  const money = useMoney();
  const { match } = useStatementMutations();
  const { suggestions, description } = line;
  // Takes an entry id or, for a suggestion, what matchRequestOf makes of it, since a suggestion
  // may be a sale rather than an entry. A failed request leaves the sheet open for another choice.
  const choose = (partner: StatementMatchInput) =>
    match.mutate(
      { id: line.id, ...partner },
      {
        onSuccess: () => {
          toast.success('Linha conciliada');
          onOpenChange(false);
        },
      },
    );
  const found = useMatchableEntries(line, open);
  // Bank lines are signed, but entries are compared by size. A line of -12050 therefore looks for
  // entries of 12050.
  const size = Math.abs(line.amountCents);
  // Drops entries that are already suggested, so that none is offered twice. The result stays
  // undefined until the entries have loaded, which the code below tells apart from an empty list.
  const others = found.data?.filter(({ id }) => !suggestions.some(({ ref }) => ref === id));
  // Undefined shows the skeleton or the loading error; an empty array shows the text that nothing
  // was found.
  const equal = others?.filter(({ amountCents }) => amountCents === size);
  const distance = ({ amountCents }: FinanceEntry) => Math.abs(amountCents - size);
  // Finds the closest entries of one status, leaving out equal amounts, which have their own list.
  // For a bank amount of 10000, entries of 10300, 9900 and 10000 lose the last one; if
  // isLikeAmount accepts the others, 9900 comes first with a distance of 100 against 300. Cutting
  // after the sort keeps the nearest ones. The sort works on the array made by filter, so the
  // loaded data keeps its order.
  const nearWith = (status: FinanceEntry['status']) =>
    (others ?? [])
      .filter((entry) => entry.status === status && distance(entry) > 0)
      .filter((entry) => isLikeAmount(entry.amountCents, size))
      .sort((a, b) => distance(a) - distance(b))
      .slice(0, mostOfOtherAmount);
  // A list without entries is removed together with its title. Before the entries load, both are
  // empty and neither section appears.
  const ofOtherAmount = [
    { title: 'Já pagas, sem a multa ou os juros', entries: nearWith('paid') },
    { title: 'Em aberto com outro valor', entries: nearWith('pending') },
  ].filter(({ entries }) => entries.length > 0);
  // Shared by the list of equal amounts and the lists of other amounts, so they lock together and
  // send the same kind of request.
  const choice = {
    bankCents: size,
    disabled: match.isPending,
    onChoose: ({ id }: FinanceEntry) => choose({ entryId: id }),
  };

  // The short "nothing found" text replaces both sections only once the entries have loaded and
  // there are no suggestions either. If loading fails, the error takes the place of the second
  // section and the suggestions can still be used.
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Com o que esta linha casa?"
      description={joined(' · ', [lineSummary(line, money), description])}
    >
      <div className="grid grid-cols-1 gap-6">
        {suggestions.length === 0 && equal?.length === 0 ? (
          <p className="text-ink-2">Nada com esse valor.</p>
        ) : (
          <>
            <Section title="Sugestões">
              {suggestions.length === 0 ? (
                <p className="text-ink-2">
                  Nenhuma venda ou lançamento com o mesmo valor até 5 dias antes ou depois.
                </p>
              ) : (
                <ul className="grid gap-2">
                  {suggestions.map((each) => (
                    <Candidate
                      key={each.ref}
                      kind={suggestionKindLabels[each.kind]}
                      title={each.description}
                      facts={`${suggestionDay(each)} · ${suggestionStatusText(each)}`}
                      amountCents={each.amountCents}
                      bankCents={size}
                      fit={`combina ${fitPercent(each)}%`}
                      disabled={match.isPending}
                      onChoose={() => choose(matchRequestOf(each))}
                    />
                  ))}
                </ul>
              )}
            </Section>
            <Section title={`Outros lançamentos de ${money(size)}`}>
              {found.isLoadingError ? (
                <LoadError flush error={found.error} onRetry={found.refetch} />
              ) : !equal ? (
                <ListSkeleton rows={2} avatar={false} />
              ) : equal.length > 0 ? (
                <EntryChoice entries={equal} {...choice} />
              ) : (
                <p className="text-ink-2">
                  Nenhum outro {line.amountCents < 0 ? 'pagamento' : 'recebimento'} com esse valor
                  em 45 dias.
                </p>
              )}
            </Section>
          </>
        )}
        {line.amountCents > 0 && <Notice action={ignoreButton}>{ofSeveralSales}</Notice>}
        {ofOtherAmount.map(({ title, entries }) => (
          <Section key={title} title={title}>
            <p className="text-ink-2">O que você escolher passa a ter o valor do banco.</p>
            <EntryChoice entries={entries} {...choice} />
          </Section>
        ))}
      </div>
    </Sheet>
  );
}

interface EntryChoiceProps {
  entries: readonly FinanceEntry[];
  bankCents: number;
  disabled: boolean;
  onChoose: (entry: FinanceEntry) => void;
}

/**
 * The rest props, bankCents and disabled, go to the candidates unchanged. onChoose is taken out
 * because each candidate has to call it with its own entry.
 */
function EntryChoice({ entries, onChoose, ...choice }: EntryChoiceProps) {
  return (
    <ul className="grid gap-2">
      {entries.map((entry) => {
        const { id, description, dueDate, displayStatus, type, accountName, amountCents } = entry;
        const facts = [
          `Vence ${formatDayMonth(dueDate)}`,
          entryStatusBadge(displayStatus, type).label,
          accountName,
        ];
        return (
          <Candidate
            key={id}
            title={description}
            facts={joined(' · ', facts)}
            amountCents={amountCents}
            {...choice}
            onChoose={() => onChoose(entry)}
          />
        );
      })}
    </ul>
  );
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="grid grid-cols-1 gap-2">
      <h3 className="font-semibold">{title}</h3>
      {children}
    </section>
  );
}

interface CandidateProps {
  /**
   * Given for suggestions, as is fit. Entries from the other lists have neither, and their lines
   * are left out.
   */
  kind?: string;
  title: string;
  facts: string;
  amountCents: number;
  /**
   * Amount of the bank line. If the user selects an entry with another amount, the entry's amount is changed to this
   * one.
   */
  bankCents: number;
  fit?: string;
  disabled: boolean;
  onChoose: () => void;
}

/**
 * Shows the amount change before the user commits to it. An entry of 10000 against a bank line of
 * 10300 shows the first amount, an arrow and the second; with equal amounts, one figure is enough.
 */
function Candidate({ kind, title, facts, fit, disabled, onChoose, ...amounts }: CandidateProps) {
  const money = useMoney();
  const { amountCents, bankCents } = amounts;
  return (
    <li>
      <button
        type="button"
        disabled={disabled}
        onClick={onChoose}
        className="flex w-full items-start gap-3 rounded-lg px-3.5 py-3 text-left inset-ring inset-ring-line-strong transition-colors duration-fast hover:bg-surface-2 disabled:opacity-45"
      >
        <span className="min-w-0 grow wrap-anywhere">
          {kind && <span className="block text-caption text-ink-3">{kind}</span>}
          <span className="block font-medium">{title}</span>
          <span className="block text-caption text-ink-2">{facts}</span>
        </span>
        <span className="max-w-1/2 shrink-0 text-right tabular-nums">
          <span className="font-semibold whitespace-nowrap">{money(amountCents)}</span>{' '}
          {amountCents !== bankCents && (
            <span className="font-semibold whitespace-nowrap">→ {money(bankCents)}</span>
          )}
          {fit && <span className="block text-caption text-ink-2">{fit}</span>}
        </span>
      </button>
    </li>
  );
}
