import { useQuery } from '@tanstack/react-query';
import {
  formatDateTime,
  formatMoney,
  formatOrderNumber,
  joined,
  type Order,
} from '@torvi/contracts';
import {
  AnimatedNumber,
  BottomBar,
  BottomSpacer,
  Button,
  FadeIn,
  Kbd,
  Notice,
  useIsDesktop,
  useScannedCode,
} from '@torvi/ui';
import { type ComponentProps, type ReactNode, useEffect, useId } from 'react';
import { Navigate, useLocation, useNavigate, useParams } from 'react-router';
import { api } from '#core/api/client.ts';
import { apiPath } from '#core/api/url.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { WindowTitle } from '#core/page/WindowTitle.tsx';
import { isOwn } from '#core/platform/pageOwner.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { orderKeys } from '#features/orders/api/keys.ts';
import CloudSlash from '~icons/ph/cloud-slash';
import type { OfflineReceipt } from '../checkout/offlineReceipt.ts';
import { concludeSavedSale } from '../outbox/chargingSales.ts';
import { useOutboxStore } from '../outbox/useOutboxStore.ts';
import { keepForNextSale } from '../sell/useScannedCodes.ts';
import { useIgnoreEarlyClicks } from '../shared/useIgnoreEarlyClicks.ts';
import {
  type CompletedSale,
  type SaleHandover,
  saleFromOrder,
  saleFromReceipt,
} from './completedSale.ts';
import { ReceiptActions } from './ReceiptActions.tsx';
import { SaleSummary } from './SaleSummary.tsx';
import { SuccessCheckmark } from './SuccessCheckmark.tsx';
import { useAutoPrintReceipt } from './useAutoPrintReceipt.ts';

const titles = {
  Venda: { recorded: 'Venda registrada!', kept: 'Venda salva!' },
  Condicional: { recorded: 'Condicional registrada!', kept: 'Condicional salva!' },
  Pedido: { recorded: 'Pedido registrado!', kept: 'Pedido salvo!' },
};

export function SuccessPage() {
  const { state } = useLocation();
  const { id = 'offline' } = useParams();
  const handover: SaleHandover | undefined = isOwn(state) ? state : undefined;
  const saleId = handover?.receipt?.clientRequestId;
  const isBooked = handover?.order !== undefined;
  useEffect(() => {
    // Fails in browsers without a database. The error is ignored, because these browsers have no saved sale to update.
    if (saleId) concludeSavedSale(saleId, isBooked ? 'sent' : 'waiting').catch(() => {});
  }, [saleId, isBooked]);

  const { order, receipt, isLate = false } = handover ?? {};
  if (order) return <RecordedSale known={order} takesLastPiece={receipt?.takesLastPiece} />;
  if (!receipt) {
    // Without state, the URL was typed or opened from a bookmark. With state, the sale was made by another user.
    const isOrderWanted = state === null && id !== 'offline';
    return <Navigate to={isOrderWanted ? paths.order(id) : paths.sell} replace />;
  }
  return <SaleOnDevice receipt={receipt} isLate={isLate} />;
}

function SaleOnDevice({ receipt, isLate }: { receipt: OfflineReceipt; isLate: boolean }) {
  const { timezone } = useMe().company;
  // Sent sales are deleted from the list after a while, so a missing sale counts as sent.
  const isSent = useOutboxStore(({ items }) =>
    items.every(
      ({ clientRequestId, state }) =>
        clientRequestId !== receipt.clientRequestId || state === 'sent',
    ),
  );
  const news = isSent
    ? 'Já foi tudo enviado.'
    : 'Está tudo salvo neste aparelho e será enviado sozinho assim que o Torvi responder.';
  const when = isLate && formatDateTime(receipt.createdAt, timezone);
  const about = joined(' · ', [when, receipt.customerName]);
  return (
    <Confirmation
      mark={<SuccessCheckmark offline={!isSent} />}
      title={titles[receipt.kind][isSent ? 'recorded' : 'kept']}
      subtitle={
        <>
          {isLate ? (
            'O app fechou antes de confirmar, mas está tudo salvo. Não registre de novo.'
          ) : (
            <>
              {!isSent && <CloudSlash aria-hidden="true" className="-mt-0.5 inline size-4.5" />}{' '}
              {news}
            </>
          )}
          {about && <span className="block font-medium">{about}</span>}
        </>
      }
      sale={saleFromReceipt(receipt, timezone)}
      takesLastPiece={receipt.takesLastPiece}
    />
  );
}

interface RecordedSaleProps extends Pick<ConfirmationProps, 'takesLastPiece'> {
  /** Order as it was when the sale was recorded. */
  known: Order;
}

function RecordedSale({ known, takesLastPiece }: RecordedSaleProps) {
  const { id } = known;
  const { timezone } = useMe().company;
  const { data: order } = useQuery({
    queryKey: orderKeys.sold(id),
    queryFn: ({ signal }) => api.get<Order>(apiPath`/orders/${id}`, {}, { signal }),
    // The checkout passes on the new order, so that this page doesn't have to load it. If the page is opened again
    // later, the order is refetched.
    initialData: known,
    initialDataUpdatedAt: Date.parse(known.createdAt),
    staleTime: 15_000,
    // No cache needed: if the user comes back to this page, the navigation state still has the order.
    gcTime: 0,
  });
  useAutoPrintReceipt(order);

  const { number, customerName } = order;
  const sale = saleFromOrder(order, timezone);
  return (
    <Confirmation
      title={titles[sale.kind].recorded}
      subtitle={
        <>
          <span className="font-mono">{formatOrderNumber(number)}</span>
          {customerName && ` · ${customerName}`}
        </>
      }
      sale={sale}
      takesLastPiece={takesLastPiece}
      footer={
        <TextLink to={paths.order(id)}>
          Ver detalhes {sale.kind === 'Pedido' ? 'do' : 'da'} {sale.kind.toLowerCase()}
        </TextLink>
      }
    >
      <ReceiptActions order={order} />
    </Confirmation>
  );
}

interface ConfirmationProps {
  /** Icon above the title. */
  mark?: ReactNode;
  title: string;
  subtitle: ReactNode;
  sale: CompletedSale;
  /** Whether a product is sold out once this sale is confirmed. Undefined: unknown. */
  takesLastPiece: boolean | undefined;
  /** Link below the button for the next sale. */
  footer?: ReactNode;
  children?: ReactNode;
}

function Confirmation({
  mark = <SuccessCheckmark />,
  title,
  subtitle,
  sale,
  takesLastPiece,
  footer,
  children,
}: ConfirmationProps) {
  const navigate = useNavigate();
  const ignoreDoubleTap = useIgnoreEarlyClicks();
  const titleId = useId();
  const beginSale = () => navigate(paths.sell, { replace: true });
  // Scanning a code on this page starts the next sale.
  useScannedCode((code) => {
    keepForNextSale(code);
    void beginSale();
    return true;
  });

  return (
    <main className="mx-auto flex w-[calc(100%-2rem)] max-w-empty flex-col gap-4 pt-[calc(2rem+env(safe-area-inset-top))]">
      <WindowTitle>{title}</WindowTitle>
      <header className="flex flex-col items-center text-center">
        {mark}
        <h1 id={titleId} className="mt-4 text-greeting font-bold">
          {title}
          {/* The change that the customer gets back is part of the heading, so that screen readers read it first. */}
          {sale.changeCents > 0 && (
            <span className="sr-only"> Troco: {formatMoney(sale.changeCents)}</span>
          )}
        </h1>
        <p className="mt-1 wrap-anywhere text-ink-2">{subtitle}</p>
      </header>
      {sale.changeCents > 0 && (
        <FadeIn y={10} delay={0.18}>
          <section data-theme="dark" className="rounded-3xl bg-dark px-5 py-4 text-center">
            <h2 className="text-label text-on-dark-2">Troco</h2>
            <AnimatedNumber
              value={sale.changeCents}
              format="money"
              duration={0.6}
              className="font-figures text-figure-hero font-bold text-accent tabular-nums"
            />
          </section>
        </FadeIn>
      )}
      <FadeIn y={10} delay={0.24} className="flex flex-col gap-4">
        {sale.isUnconfirmed && takesLastPiece && (
          <Notice tone="warning">Confirme o pedido para guardar a última peça.</Notice>
        )}
        <SaleSummary sale={sale} />
        {children}
      </FadeIn>
      <BottomSpacer size={footer ? 'lg' : 'md'} />
      <BottomBar>
        <div
          onClickCapture={ignoreDoubleTap}
          className="mx-auto flex w-full max-w-empty flex-col items-center gap-3"
        >
          <NewSaleButton aria-describedby={titleId} onClick={beginSale} />
          {footer}
        </div>
      </BottomBar>
    </main>
  );
}

function NewSaleButton(props: ComponentProps<'button'>) {
  const isDesktop = useIsDesktop();
  return (
    <Button
      {...props}
      size="lg"
      block
      autoFocus={isDesktop}
      rightIcon={isDesktop && <Kbd className="border-0 bg-dark/25 text-on-primary">Enter</Kbd>}
    >
      Nova venda
    </Button>
  );
}
