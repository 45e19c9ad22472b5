/*
 * Draws two placeholder blocks, exposed to screen readers as a status named by `label`.
 */
import { Skeleton } from '@torvi/ui';

export function GradeSkeleton({ label }: { label: string }) {
  return (
    <div role="status" aria-label={label} className="grid gap-4">
      <Skeleton className="h-13 w-full" />
      <Skeleton className="h-44 w-full" />
    </div>
  );
}
