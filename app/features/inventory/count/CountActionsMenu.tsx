import type { InventoryCountDetail } from '@torvi/contracts';
import { lateSheet, toast, useConfirm } from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { OverflowMenu } from '#core/page/OverflowMenu.tsx';
import Pencil from '~icons/ph/pencil-simple';
import Prohibit from '~icons/ph/prohibit';
import { useCountMutations } from '../api/count.ts';
import type { Counting } from './counting.ts';

const RenameCountSheet = lateSheet(
  async () => (await import('./RenameCountSheet.tsx')).RenameCountSheet,
);

interface CountActionsMenuProps {
  count: InventoryCountDetail;
  counting: Counting;
}

export function CountActionsMenu({ count, counting }: CountActionsMenuProps) {
  const { id, name, summary } = count;
  const { cancel } = useCountMutations(id);
  const [isRenaming, setRenaming] = useState(false);
  const confirm = useConfirm();
  const navigate = useNavigate();

  async function askToCancel() {
    const readProgress = counting.noteProgress(summary.countedItems);
    const isSure = await confirm({
      title: 'Cancelar a contagem?',
      description: 'O que foi contado é descartado e o estoque fica como está.',
      confirmLabel: 'Cancelar contagem',
      cancelLabel: 'Voltar',
      tone: 'danger',
    });
    if (!isSure) return;
    cancel.mutate(readProgress, {
      onSuccess() {
        toast.success('Contagem cancelada. Nada mudou no estoque.');
        void navigate(paths.stockCounts, { replace: true });
      },
    });
  }

  return (
    <>
      <OverflowMenu
        label="Mais opções da contagem"
        disabled={cancel.isPending}
        items={[
          { label: 'Renomear', icon: <Pencil />, onSelect: () => setRenaming(true) },
          'separator',
          {
            label: 'Cancelar contagem',
            icon: <Prohibit />,
            tone: 'danger',
            onSelect: () => void askToCancel(),
          },
        ]}
      />
      <RenameCountSheet open={isRenaming} onOpenChange={setRenaming} id={id} name={name} />
    </>
  );
}
