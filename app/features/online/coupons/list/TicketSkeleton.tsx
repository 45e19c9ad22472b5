/*
 * Draws the placeholder for a coupon ticket, with a filled stub and three bars of text, in the
 * shape of `ticketClasses`.
 */
import { Skeleton } from '@torvi/ui';
import { ticketClasses } from './ticketClasses.ts';

export function TicketSkeleton() {
  return (
    <div className={ticketClasses}>
      <Skeleton className="rounded-none" />
      <div className="grid h-50 content-start gap-3 p-4">
        <Skeleton className="h-5 w-32" />
        <Skeleton className="h-4" />
        <Skeleton className="h-4 w-2/3" />
      </div>
    </div>
  );
}
