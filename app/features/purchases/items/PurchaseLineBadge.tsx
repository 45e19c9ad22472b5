import { Badge } from '@torvi/ui';
import { purchaseLineIssue } from '../shared/lineIssue.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** What is still missing before the line can enter the stock. */
export function PurchaseLineBadge({ line }: { line: PurchaseDraftLine }) {
  const issue = purchaseLineIssue(line);
  return (
    issue && (
      <Badge tone="warning" title={issue.text} className="h-5 px-2 font-semibold">
        {issue.badge}
      </Badge>
    )
  );
}
