/*
 * Turns the status of a purchase or an inventory count into a coloured badge with a Portuguese
 * label. Each public badge looks its status up in its own table and passes the entry on to one
 * shared component, which never sees the status itself.
 */
import type { InventoryCountStatus, PurchaseStatus } from '@torvi/contracts';
import { Badge, type BadgeTone } from '@torvi/ui';

interface StatusMeta {
  label: string;
  tone: BadgeTone;
}

/**
 * The `Record` type makes the compiler reject a table that lacks a status, so a lookup by status
 * needs no fallback. The badges below don't use `plural`.
 */
export const purchaseStatusMeta: Readonly<Record<PurchaseStatus, StatusMeta & { plural: string }>> =
  {
    draft: { label: 'Rascunho', plural: 'Rascunhos', tone: 'neutral' },
    ordered: { label: 'Pedida', plural: 'Pedidas', tone: 'info' },
    received: { label: 'Recebida', plural: 'Recebidas', tone: 'success' },
    canceled: { label: 'Cancelada', plural: 'Canceladas', tone: 'danger' },
  };

const inventoryCountStatusMeta: Readonly<Record<InventoryCountStatus, StatusMeta>> = {
  open: { label: 'Em contagem', tone: 'warning' },
  applied: { label: 'Aplicada', tone: 'success' },
  canceled: { label: 'Cancelada', tone: 'neutral' },
};

interface StatusBadgeProps<Status> {
  status: Status;
  size?: 'sm' | 'md';
  className?: string | undefined;
}

export function PurchaseStatusBadge({ status, ...rest }: StatusBadgeProps<PurchaseStatus>) {
  return <StatusBadge meta={purchaseStatusMeta[status]} {...rest} />;
}

export function InventoryCountStatusBadge({
  status,
  ...rest
}: StatusBadgeProps<InventoryCountStatus>) {
  return <StatusBadge meta={inventoryCountStatusMeta[status]} {...rest} />;
}

interface MetaBadgeProps extends Omit<StatusBadgeProps<never>, 'status'> {
  meta: StatusMeta;
}

/**
 * The dot is tied to the size: it appears at `md`, but not at `sm`, which is the default.
 */
function StatusBadge({ meta: { label, tone }, size = 'sm', className }: MetaBadgeProps) {
  return (
    <Badge tone={tone} size={size} dot={size === 'md'} className={className}>
      {label}
    </Badge>
  );
}
