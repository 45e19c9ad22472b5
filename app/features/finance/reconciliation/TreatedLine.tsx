/*
 * Shows what became of a statement line that is no longer pending, with an undo button for users
 * who may manage. `Outcome` turns the status and the entry into a badge or a link. The undo goes
 * through `unmatchLine` for each status, but asks for confirmation first where it would delete an
 * entry.
 */
import { joined, type StatementLine } from '@torvi/contracts';
import { Badge, Button, useConfirm } from '@torvi/ui';
import { useMoney } from '#core/money/useMoney.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import LinkSimple from '~icons/ph/link-simple-bold';
import { useStatementMutations } from '../api/statements.ts';
import { entryStatusBadge } from '../shared/entryTexts.ts';
import { lineName } from './suggestionTexts.ts';
import { unmatchLine } from './unmatchLine.ts';

interface TreatedLineProps {
  line: StatementLine;
  canManage: boolean;
  isBeingRead: boolean;
}

/**
 * Shows the entry or sale that a statement line was matched with, or that the line was ignored. A button undoes this.
 */
export function TreatedLine({ line, canManage, isBeingRead }: TreatedLineProps) {
  const confirm = useConfirm();
  const money = useMoney();
  const { unmatch } = useStatementMutations();

  // Only a 'created' line needs the question, because its undo also deletes the entry made from
  // it. For the other statuses the left side of `||` is already true, so the dialog never opens
  // and the undo starts at once.
  async function askToUndo() {
    const isConfirmed =
      line.status !== 'created' ||
      (await confirm({
        title: 'Desfazer o lançamento?',
        description:
          'O lançamento criado por esta linha será excluído e a linha volta para "a conciliar".',
        confirmLabel: 'Desfazer',
        tone: 'danger',
      }));
    if (isConfirmed) unmatchLine(line, unmatch);
  }

  return (
    <div className="flex items-center justify-between gap-3">
      <Outcome line={line} />
      {canManage && (
        <Button
          size="sm"
          variant="ghost"
          aria-label={`Desfazer ${lineName(line, money)}`}
          loading={unmatch.isPending}
          disabled={unmatch.isSuccess && isBeingRead}
          onClick={askToUndo}
        >
          Desfazer
        </Button>
      )}
    </div>
  );
}

/**
 * The order of the checks matters: an ignored line is reported before its entry is looked at, and
 * a treated line without an entry is taken as matched with a sale's receipt.
 */
function Outcome({ line: { status, entry, amountCents } }: { line: StatementLine }) {
  if (status === 'ignored') return <Badge>Ignorada</Badge>;
  if (!entry) {
    return (
      <Badge tone="info">
        <LinkSimple aria-hidden="true" />
        Casada com um recebimento de venda
      </Badge>
    );
  }
  // The label depends on the direction of the money as well as on the status. The line's sign
  // supplies it, with zero counted as income.
  const { label, tone } = entryStatusBadge(
    entry.displayStatus,
    amountCents >= 0 ? 'income' : 'expense',
  );
  const name = joined(' · ', [entry.description, entry.categoryName]);
  return (
    <p className="min-w-0 text-label wrap-anywhere">
      <TextLink
        to={withQuery(paths.entries, { lancamento: entry.id })}
        className="inline text-label whitespace-normal"
      >
        {status === 'created' ? 'Lançado' : 'Casado com'}: {name}
      </TextLink>{' '}
      <Badge size="sm" tone={tone}>
        {label}
      </Badge>
    </p>
  );
}
