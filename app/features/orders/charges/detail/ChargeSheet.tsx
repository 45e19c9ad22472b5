import { formatOrderNumber } from '@torvi/contracts';
import { EmptyState, Sheet, Skeleton } from '@torvi/ui';
import Warning from '~icons/ph/warning';
import { useCharge } from '../../api/charges.ts';
import type { ChargeActions } from '../../shared/charges/useChargeActions.tsx';
import { ChargeButtons } from './ChargeButtons.tsx';
import { ChargeDetail } from './ChargeDetail.tsx';

interface ChargeSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  id: string | undefined;
  actions: ChargeActions;
}

export function ChargeSheet({ id, actions, ...sheet }: ChargeSheetProps) {
  const { data: charge, isLoadingError } = useCharge(id);
  return (
    <Sheet
      {...sheet}
      size="lg"
      title={charge ? `Cobrança do pedido ${formatOrderNumber(charge.orderNumber)}` : 'Cobrança'}
      footer={charge && <ChargeButtons charge={charge} actions={actions} />}
    >
      {charge ? (
        <ChargeDetail charge={charge} />
      ) : isLoadingError ? (
        <EmptyState
          compact
          icon={<Warning />}
          title="Não foi possível abrir a cobrança"
          description="Ela pode ter sido removida. Feche e tente de novo."
        />
      ) : (
        <div role="status" aria-label="Carregando cobrança" className="grid gap-4">
          <Skeleton className="h-14 rounded-xl" />
          <Skeleton className="h-32 rounded-xl" />
          <Skeleton className="h-40 rounded-xl" />
        </div>
      )}
    </Sheet>
  );
}
