import { cx, Skeleton } from '@torvi/ui';
import type { ReactNode } from 'react';

interface TicketProps {
  /** Content of the stub, which is the coloured end of the ticket. */
  stub: ReactNode;
  stubClass?: string;
  children: ReactNode;
}

/**
 * Shows its content as a ticket with the stub on the left. Two round notches mark the line between stub and content.
 * The CSS variable `--cut` is the width of the stub.
 */
export function Ticket({ stub, stubClass, children }: TicketProps) {
  return (
    <div className="h-full [--cut:5.5rem] narrow:[--cut:4rem] [filter:drop-shadow(0_1px_var(--color-line))_drop-shadow(0_-1px_var(--color-line))_drop-shadow(1px_0_var(--color-line))_drop-shadow(-1px_0_var(--color-line))] sm:[--cut:7rem]">
      <div className="relative grid h-full grid-cols-[var(--cut)_minmax(0,1fr)] overflow-clip rounded-2xl bg-surface [mask:radial-gradient(circle_0.5rem_at_var(--cut)_0,transparent_96%,#000)_0_0/100%_51%_no-repeat,radial-gradient(circle_0.5rem_at_var(--cut)_100%,transparent_96%,#000)_0_100%/100%_51%_no-repeat]">
        <div
          className={cx(
            'relative flex flex-col items-center justify-center px-1 text-center transition-colors duration-base after:absolute after:inset-y-3 after:right-0 after:border-surface/60 after:border-r-2 after:border-dashed',
            stubClass,
          )}
        >
          {stub}
        </div>
        <div className="flex min-w-0 flex-col">{children}</div>
      </div>
    </div>
  );
}

export function TicketSkeleton() {
  return (
    <Ticket stub={<Skeleton className="absolute inset-0 rounded-none" />}>
      <div className="grid h-50 content-start gap-3 p-4">
        <Skeleton className="h-5 w-32" />
        <Skeleton className="h-4" />
        <Skeleton className="h-4 w-2/3" />
      </div>
    </Ticket>
  );
}
