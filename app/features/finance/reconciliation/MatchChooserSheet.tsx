import {
  type FinanceEntry,
  formatDayMonth,
  type StatementLine,
  type StatementMatchInput,
  suggestionKindLabels,
} from '@torvi/contracts';
import { ListSkeleton, Sheet, toast } from '@torvi/ui';
import type { ReactNode } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { useEntriesLike, useStatementMutations } from '../api/statements.ts';
import { entryStatusBadge } from '../shared/entryTexts.ts';
import { fitPercent, lineSummary, partnerOf, standing, suggestionDay } from './suggestionTexts.ts';

interface MatchChooserSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  line: StatementLine;
}

/** Everything that a line of the bank could stand for. For `lateSheet`. */
export function MatchChooserSheet({ open, onOpenChange, line }: MatchChooserSheetProps) {
  const money = useMoney();
  const { match } = useStatementMutations();
  const { suggestions, description } = line;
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

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Com o que esta linha casa?"
      description={[lineSummary(line, money), description].filter(Boolean).join(' · ')}
    >
      <div className="grid grid-cols-1 gap-6">
        <Section title="Sugestões (até 5 dias de diferença)">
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
                  facts={`${suggestionDay(each)} · ${standing(each)}`}
                  amount={money(each.amountCents)}
                  fit={`combina ${fitPercent(each)}%`}
                  disabled={match.isPending}
                  onChoose={() => choose(partnerOf(each))}
                />
              ))}
            </ul>
          )}
        </Section>
        <OtherEntries
          line={line}
          enabled={open}
          disabled={match.isPending}
          onChoose={({ id }) => choose({ entryId: id })}
        />
      </div>
    </Sheet>
  );
}

interface OtherEntriesProps {
  line: StatementLine;
  enabled: boolean;
  disabled: boolean;
  onChoose: (entry: FinanceEntry) => void;
}

/** So many open bills of another amount are offered: those that come closest. */
const mostOfOtherAmount = 10;

function OtherEntries({ line, enabled, ...list }: OtherEntriesProps) {
  const money = useMoney();
  const found = useEntriesLike(line, enabled);
  const size = Math.abs(line.amountCents);
  const others = found.data?.filter(({ id }) => !line.suggestions.some(({ ref }) => ref === id));
  const equal = others?.filter(({ amountCents }) => amountCents === size);
  const distance = ({ amountCents }: FinanceEntry) => Math.abs(amountCents - size);
  const open = (others ?? [])
    .filter((entry) => distance(entry) > 0)
    .sort((a, b) => distance(a) - distance(b))
    .slice(0, mostOfOtherAmount);
  return (
    <>
      <Section title={`Outros lançamentos de ${money(size)}`}>
        {found.isLoadingError ? (
          <LoadError flush error={found.error} onRetry={found.refetch} />
        ) : !equal ? (
          <ListSkeleton rows={2} avatar={false} />
        ) : equal.length > 0 ? (
          <EntryChoice entries={equal} {...list} />
        ) : (
          <p className="text-ink-2">
            Nenhum outro {line.amountCents < 0 ? 'pagamento' : 'recebimento'} com esse valor em 45
            dias.
          </p>
        )}
      </Section>
      {open.length > 0 && (
        <Section title="Em aberto com outro valor">
          <p className="text-ink-2">Ao casar, o lançamento passa a ter o valor do banco.</p>
          <EntryChoice entries={open} {...list} />
        </Section>
      )}
    </>
  );
}

interface EntryChoiceProps extends Pick<OtherEntriesProps, 'disabled' | 'onChoose'> {
  entries: readonly FinanceEntry[];
}

function EntryChoice({ entries, disabled, onChoose }: EntryChoiceProps) {
  const money = useMoney();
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
            facts={facts.filter(Boolean).join(' · ')}
            amount={money(amountCents)}
            disabled={disabled}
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
  kind?: string;
  title: string;
  facts: string;
  amount: string;
  fit?: string;
  disabled: boolean;
  onChoose: () => void;
}

function Candidate({ kind, title, facts, amount, fit, disabled, onChoose }: CandidateProps) {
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
        <span className="shrink-0 text-right">
          <span className="block font-semibold whitespace-nowrap tabular-nums">{amount}</span>
          {fit && <span className="block text-caption text-ink-2">{fit}</span>}
        </span>
      </button>
    </li>
  );
}
