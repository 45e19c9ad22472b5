import { countLabel, type FinanceEntry } from '@torvi/contracts';
import {
  ActionMenu,
  BottomBar,
  BottomSpacer,
  Button,
  IconButton,
  lateSheet,
  Spoken,
  useConfirm,
  useIsDesktop,
} from '@torvi/ui';
import { type ReactNode, useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import Reopen from '~icons/ph/arrow-counter-clockwise';
import Check from '~icons/ph/check-bold';
import Dots from '~icons/ph/dots-three-bold';
import Tag from '~icons/ph/tag';
import Trash from '~icons/ph/trash';
import X from '~icons/ph/x-bold';
import { balanceOf } from '../groupByDay.ts';
import { useEntryBatch } from './useEntryBatch.ts';

const BatchPaySheet = lateSheet(async () => (await import('./BatchPaySheet.tsx')).BatchPaySheet);
const RecategorizeSheet = lateSheet(
  async () => (await import('./RecategorizeSheet.tsx')).RecategorizeSheet,
);

interface EntryBatchBarProps {
  entries: readonly FinanceEntry[];
  onClear: () => void;
  /**
   * Renders the list with the bar among its rows, where keyboard users soon reach it. On the screen, the bar is always
   * at the bottom.
   */
  children: (bar: ReactNode) => ReactNode;
}

/** Offers actions for all selected entries. The server checks each entry and may leave some unchanged. */
export function EntryBatchBar({ entries, onClear, children }: EntryBatchBarProps) {
  const money = useMoney();
  const isDesktop = useIsDesktop();
  const confirm = useConfirm();
  const [sheet, setSheet] = useState<'pay' | 'category' | null>(null);
  const close = () => setSheet(null);
  const finish = () => {
    close();
    onClear();
  };
  const { send, isSending } = useEntryBatch(entries, finish);

  const payable = entries.filter(({ status }) => status === 'pending');
  const paid = entries.filter(({ status }) => status === 'paid').length;

  async function askToDelete() {
    const isConfirmed = await confirm({
      title: `Excluir ${countLabel(entries.length, 'lançamento', 'lançamentos')}?`,
      description:
        'Eles saem das finanças e dos saldos. Lançamentos conciliados, transferências e os que vieram de compras ou vendas ficam de fora.',
      confirmLabel: 'Excluir',
      tone: 'danger',
    });
    if (isConfirmed) {
      send({ action: 'delete' }, (many) =>
        countLabel(many, 'lançamento excluído', 'lançamentos excluídos'),
      );
    }
  }

  async function askToReopen() {
    const isConfirmed = await confirm({
      title: `Reabrir ${countLabel(paid, 'lançamento', 'lançamentos')}?`,
      description: 'A baixa é desfeita e eles voltam a ficar em aberto.',
      confirmLabel: 'Reabrir',
    });
    if (isConfirmed) {
      send({ action: 'unpay' }, (many) => countLabel(many, 'baixa desfeita', 'baixas desfeitas'));
    }
  }

  const recategorize = { label: 'Trocar categoria', onSelect: () => setSheet('category') };
  const count = countLabel(entries.length, 'selecionado', 'selecionados');
  const bar = entries.length > 0 && (
    <BottomBar variant="dark" wide className="animate-none">
      <IconButton variant="on-dark" aria-label="Limpar seleção" onClick={onClear}>
        <X />
      </IconButton>
      <div className="min-w-0 grow text-ink">
        <p className="font-semibold">{count}</p>
        <p className="text-caption text-ink-2 tabular-nums">
          {isDesktop ? 'Saldo da seleção: ' : 'Saldo: '}
          {money(balanceOf(entries), { signed: true })}
        </p>
      </div>
      {isDesktop ? (
        <>
          <Button variant="on-dark" leftIcon={<Tag />} onClick={recategorize.onSelect}>
            {recategorize.label}
          </Button>
          {paid > 0 && (
            <Button variant="on-dark" leftIcon={<Reopen />} onClick={askToReopen}>
              Reabrir
            </Button>
          )}
          <Button variant="on-dark" leftIcon={<Trash />} onClick={askToDelete}>
            Excluir
          </Button>
        </>
      ) : (
        <ActionMenu
          label="Mais ações"
          trigger={
            <IconButton variant="on-dark">
              <Dots />
            </IconButton>
          }
          items={[
            { ...recategorize, icon: <Tag /> },
            { label: 'Reabrir', icon: <Reopen />, hidden: paid === 0, onSelect: askToReopen },
            'separator',
            { label: 'Excluir', icon: <Trash />, tone: 'danger', onSelect: askToDelete },
          ]}
        />
      )}
      <Button
        variant="accent"
        leftIcon={isDesktop && <Check />}
        disabled={payable.length === 0}
        loading={isSending}
        onClick={() => setSheet('pay')}
      >
        {isDesktop ? 'Dar baixa' : 'Baixa'}
      </Button>
    </BottomBar>
  );
  return (
    <>
      {children(bar)}
      <Spoken>{bar && count}</Spoken>
      {bar && <BottomSpacer />}
      <BatchPaySheet
        open={sheet === 'pay'}
        onOpenChange={close}
        entries={payable}
        onDone={finish}
      />
      <RecategorizeSheet
        open={sheet === 'category'}
        onOpenChange={close}
        entries={entries}
        onDone={finish}
      />
    </>
  );
}
