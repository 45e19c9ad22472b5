/*
 * Lays out a whole receipt from top to bottom: store, order number and date, customer and seller,
 * items, totals, Pix code, delivery and notes. The order and the receipt settings arrive in one
 * `ReceiptData` object, while the time zone for the dates comes from the session. The items,
 * totals and store details are left to components of their own, which get their part of that
 * object. An optional section brings its own rule above it, so a section that is left out leaves
 * no stray line.
 */
import {
  deliveryTypeLabels,
  formatAddress,
  formatDateTime,
  formatMoney,
  formatOrderNumber,
  formatPhone,
  isLent,
  type Order,
  type PaperWidth,
  type ReceiptData,
} from '@torvi/contracts';
import { useStyleSheet } from '#core/browser/useStyleSheet.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { orderKindLabel, requestedCents, returnByText } from '../orderFacts.ts';
import { ItemsOnRoll, ItemsTable } from './ReceiptItems.tsx';
import { ReceiptStoreBlock } from './ReceiptStoreBlock.tsx';
import { ReceiptTotals } from './ReceiptTotals.tsx';
import { receiptPrintStyles } from './receiptPrintStyles.ts';

/**
 * The paper width is written to `data-paper` and also picks the item layout: `a4` gets the table,
 * any other width the list for a roll.
 */
interface ReceiptDocumentProps {
  data: ReceiptData;
  paper: PaperWidth;
  /** URL of the image with the Pix QR code. Undefined: there is no code, or its image isn't ready yet. */
  qr?: string | undefined;
}

/**
 * Shows a receipt as it is printed. The receipt is sent to the printer with only the styles in `receipt.css`, so
 * Tailwind classes would have no effect on paper.
 */
export function ReceiptDocument({ data, paper, qr }: ReceiptDocumentProps) {
  // The Pix section needs both `pix` and an amount due. It doesn't wait for `qr`: without the
  // image, the payload is still printed as text.
  const { order, store, settings, pix } = data;
  const { timezone } = useMe().company;
  useStyleSheet(receiptPrintStyles);
  // Used as the heading as it is, except for "Venda", which becomes "Recibo de venda".
  const kind = orderKindLabel(order);
  // `ReceiptTotals` gets its "Falta pagar" from the same function, so the amount beside the Pix
  // code equals the one in the totals.
  const due = requestedCents(order);
  // False for an order that isn't lent, and then React renders nothing for it.
  const returnBy = isLent(order) && returnByText(order.conditionalDueAt, timezone);

  return (
    <article className="receipt" data-paper={paper}>
      <ReceiptStoreBlock store={store} settings={settings} />
      {settings.headerText && <p className="free-text small">{settings.headerText}</p>}
      <hr />
      <h3>
        {kind === 'Venda' ? 'Recibo de venda' : kind} {formatOrderNumber(order.number)}
      </h3>
      <p className="centered">{formatDateTime(order.completedAt ?? order.createdAt, timezone)}</p>
      {returnBy && <p className="centered strong">{returnBy}</p>}
      {order.status === 'canceled' && <p className="stamp">*** CANCELADO ***</p>}
      {settings.showCustomer && order.customerName && (
        <p>
          Cliente: {order.customerName}
          {order.customerPhone && (
            <>
              {' · '}
              <span className="whole">{formatPhone(order.customerPhone)}</span>
            </>
          )}
        </p>
      )}
      {settings.showSeller && order.sellerName && <p>Vendedor(a): {order.sellerName}</p>}
      <hr />
      {paper === 'a4' ? <ItemsTable items={order.items} /> : <ItemsOnRoll items={order.items} />}
      <hr />
      <ReceiptTotals order={order} />
      {pix && due > 0 && (
        <>
          <hr />
          <p className="centered strong">Pague com Pix: {formatMoney(due)}</p>
          {qr && <img className="qr" src={qr} alt="QR Code Pix" />}
          <p className="pix-code">{pix.payload}</p>
        </>
      )}
      <DeliveryBlock order={order} />
      {order.notes && (
        <>
          <hr />
          <p className="as-typed">Obs.: {order.notes}</p>
        </>
      )}
      {settings.footerText && (
        <>
          <hr />
          <p className="free-text">{settings.footerText}</p>
        </>
      )}
      <p className="closing">DOCUMENTO SEM VALOR FISCAL</p>
    </article>
  );
}

/**
 * Shows how the order reaches the customer. With the type `none`, even the rule above the section
 * is left out, so notes that belong to such an order aren't printed either.
 */
function DeliveryBlock({ order }: { order: Order }) {
  const { deliveryType, deliveryAddress, deliveryNotes } = order;
  if (deliveryType === 'none') return null;
  // For a pickup, an address that the order may still hold isn't printed. The empty text is falsy,
  // so its paragraph is dropped, but the delivery notes are still shown.
  const address = deliveryType === 'pickup' ? '' : formatAddress(deliveryAddress);
  return (
    <>
      <hr />
      <p className="small strong">{deliveryTypeLabels[deliveryType]}</p>
      {address && <p>{address}</p>}
      {deliveryNotes && <p>Obs.: {deliveryNotes}</p>}
    </>
  );
}
