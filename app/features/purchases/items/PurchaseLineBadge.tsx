import { Badge } from '@torvi/ui';
import { purchaseLineIssue } from '../shared/lineIssue.ts';
import type { PurchaseDraftLine } from '../shared/purchaseDraft.ts';

/** Shows what has to be corrected before a line can be received. Shows nothing if the line is complete. */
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
