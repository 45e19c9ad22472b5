/*
 * Shows a charge status as a dotted badge, with the wording and colour set in `chargeStatusMeta`.
 */
import type { ChargeStatus } from '@torvi/contracts';
import { Badge } from '@torvi/ui';
import { chargeStatusMeta } from '../chargeStatus.ts';

export function ChargeStatusBadge({ status }: { status: ChargeStatus }) {
  const { label, tone } = chargeStatusMeta[status];
  return (
    <Badge tone={tone} dot>
      {label}
    </Badge>
  );
}
