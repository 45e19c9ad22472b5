/*
 * Placeholder in the shape of the product form, shown while a product loads. The grey blocks have
 * no text, so the status role and its label tell screen readers what is happening.
 */
import { Card, Skeleton } from '@torvi/ui';

/**
 * The card with the square stands first on small screens. From `lg` on, `order-last` moves it into
 * the 20rem column on the right.
 */
export function ProductFormSkeleton() {
  return (
    <div
      role="status"
      aria-label="Carregando produto"
      className="grid gap-4 lg:grid-cols-[minmax(0,1fr)_20rem] lg:gap-6"
    >
      <Card className="flex gap-4 p-3 lg:order-last lg:flex-col">
        <Skeleton className="size-28 shrink-0 rounded-xl lg:aspect-square lg:size-auto" />
        <div className="grid grow content-center gap-2">
          <Skeleton className="h-4 w-3/4" />
          <Skeleton className="h-5 w-24" />
        </div>
      </Card>
      <div className="grid content-start gap-4">
        <Card className="grid gap-4 p-4 sm:p-5">
          <Skeleton className="h-12 rounded-lg" />
          <Skeleton className="h-12 rounded-lg" />
        </Card>
        <Skeleton className="h-80 rounded-2xl" />
      </div>
    </div>
  );
}
