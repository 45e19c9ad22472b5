import {
  countLabel,
  formatMoney,
  formatQuantity,
  type InventoryApplyResult,
  type InventoryCountDetail,
  joined,
  withNonBreakingSpaces,
} from '@torvi/contracts';
import { Button, Sheet, toast } from '@torvi/ui';
import { useState } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import { type ReadProgress, useCountMutations } from '../api/count.ts';
import { AppliedSheet } from './AppliedSheet.tsx';
import type { Counting } from './counting.ts';

interface ApplyCountProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Null: the sheet is closed. */
  readProgress: ReadProgress | null;
  count: InventoryCountDetail;
  counting: Counting;
}

export function ApplyCount({ open, onOpenChange, readProgress, count, counting }: ApplyCountProps) {
  const { apply } = useCountMutations(count.id);
  const [isSending, setSending] = useState(false);
  const [result, setResult] = useState<InventoryApplyResult>();
  const { countedItems, itemsWithDifference, pendingItems } = count.summary;
  const matching = countedItems - itemsWithDifference;

  async function send() {
    setSending(true);
    const isComplete = await counting.flush();
    setSending(false);
    if (!isComplete || !readProgress) return onOpenChange(false);
    apply.mutate(readProgress, {
      onSuccess(applied) {
        setResult(applied);
        const { length } = applied.adjusted;
        toast.success(
          length > 0
            ? `${countLabel(length, 'ajuste lançado', 'ajustes lançados')} no estoque`
            : 'Contagem aplicada sem diferenças',
        );
      },
    });
  }

  if (result) return <AppliedSheet open={open} onOpenChange={onOpenChange} result={result} />;

  const isBusy = isSending || apply.isPending;
  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      modalLocked={isBusy}
      size="sm"
      title="Aplicar a contagem?"
      description="Confira o que muda no estoque."
      footer={
        <>
          <Button
            variant="outline"
            size="lg"
            disabled={isBusy}
            className="md:flex-1"
            onClick={() => onOpenChange(false)}
          >
            Voltar
          </Button>
          <Button size="lg" loading={isBusy} className="md:flex-1" onClick={() => void send()}>
            Aplicar ajustes
          </Button>
        </>
      }
    >
      <ul className="grid gap-3">
        <Consequence
          count={itemsWithDifference}
          one="item muda de saldo"
          many="itens mudam de saldo"
        >
          <Differences count={count} />
        </Consequence>
        <Consequence
          count={matching}
          one="item confere e fica como está"
          many="itens conferem e ficam como estão"
        />
        <Consequence
          count={pendingItems}
          one="item não contado: o estoque dele não muda"
          many="itens não contados: o estoque deles não muda"
        />
      </ul>
      <p className="mt-4 text-label text-ink-2">
        Vendas e entradas feitas durante a contagem continuam valendo: o ajuste é a diferença na
        hora em que cada peça foi contada. Depois de aplicar, a contagem não muda mais.
      </p>
    </Sheet>
  );
}

interface ConsequenceProps {
  count: number;
  one: string;
  many: string;
  children?: React.ReactNode;
}

function Consequence({ count, one, many, children }: ConsequenceProps) {
  return (
    <li>
      <strong className="font-semibold tabular-nums">{formatQuantity(count)}</strong>{' '}
      {count === 1 ? one : many}
      {count > 0 && children}
    </li>
  );
}

function Differences({ count }: Pick<ApplyCountProps, 'count'>) {
  const { unitsMissing, unitsSurplus, costMissingCents, costSurplusCents } = count.summary;
  const canViewCost = usePermission('products.view_cost');
  const pieces = (quantity: number, costCents: number) => {
    const cost =
      canViewCost && costCents !== 0
        ? ` (${withNonBreakingSpaces(formatMoney(Math.abs(costCents)))})`
        : '';
    return countLabel(quantity, 'peça', 'peças') + cost;
  };
  const text = joined(' e ', [
    unitsMissing > 0 && `falta de ${pieces(unitsMissing, costMissingCents)}`,
    unitsSurplus > 0 && `sobra de ${pieces(unitsSurplus, costSurplusCents)}`,
  ]);
  return (
    <span className="block text-label text-ink-2">
      {text.charAt(0).toUpperCase() + text.slice(1)}.
      {count.missesFirstCounted &&
        ' O que falta nos produtos contados pela primeira vez só corrige o saldo e não conta como perda.'}
      {unitsSurplus > 0 &&
        ' Sobraram peças de uma nota que ainda não foi lançada? Deixe-as sem contar: ao receber a compra, elas entrariam duas vezes.'}
    </span>
  );
}
