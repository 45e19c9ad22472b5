/*
 * Provides the placeholders for the product page at two stages: a full page frame with title, back
 * target and tabs, and the content alone for a frame that is already there. The first contains the
 * second, so both draw the same skeleton. Which of the two layouts appears depends on the open
 * tab, read through the same hook that the tabs use.
 */
import { Card, cx, ListGroup, ListSkeleton, Skeleton } from '@torvi/ui';
import { useParams } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useBackTarget } from '#core/navigation/useBackTarget.ts';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ProductTabs, useProductTab } from './ProductTabs.tsx';

/** Shows a skeleton of the product page while its code is loading. */
export function ProductPageOutline() {
  // A route without an id is the page for a new product, which decides the title before any
  // product data exists.
  const { id } = useParams();
  const back = useBackTarget(paths.products);
  return (
    <PageScaffold
      title={id === undefined ? 'Novo produto' : 'Produto'}
      back={back}
      width="xl"
      header={<ProductTabs />}
    >
      <ProductOutline />
    </PageScaffold>
  );
}

/** Shows a skeleton of the open tab while the product is loading, with the same layout as the loaded tab. */
export function ProductOutline() {
  // The column widths chosen here must go with the outline rendered below: two equal columns for
  // stock, a wide and a narrow one for the details.
  const [tab] = useProductTab();
  const isStock = tab === 'estoque';
  return (
    <div
      role="status"
      aria-label="Carregando produto"
      className={cx(
        'grid grid-cols-1 items-start gap-4',
        isStock
          ? 'lg:grid-cols-2 lg:gap-5'
          : 'lg:grid-cols-[minmax(0,1fr)_15rem] lg:gap-5 xl:grid-cols-[minmax(0,1fr)_20rem]',
      )}
    >
      {isStock ? <StockOutline /> : <DetailsOutline />}
    </div>
  );
}

/**
 * Returns a fragment, because its two children are themselves the columns of the parent grid. A
 * wrapper element would put both into one column.
 */
function StockOutline() {
  return (
    <>
      <div className="grid gap-4">
        <Card className="grid h-27.5 content-center gap-2.5 p-4 sm:h-20.5 sm:p-5">
          <Skeleton className="h-4 w-32" />
          <Skeleton className="h-3 w-3/4" />
        </Card>
        <Card className="grid h-46.5 content-between p-4 sm:h-48.5 sm:p-5">
          <Skeleton className="h-4 w-28" />
          <Skeleton className="h-9 w-24" />
          <Skeleton className="h-11 rounded-lg" />
        </Card>
      </div>
      <ListGroup inset>
        <ListSkeleton rows={5} avatar={false} />
      </ListGroup>
    </>
  );
}

/**
 * The photo card comes first in the markup, so it is on top in the single-column layout. From the
 * lg width on, lg:order-last moves it into the narrow right column.
 */
function DetailsOutline() {
  return (
    <>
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
    </>
  );
}
