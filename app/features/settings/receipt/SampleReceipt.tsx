/*
 * Draws a receipt for a fixed example sale, using the real store and the signed-in user's name.
 * The amounts are worked out once when the module loads, while the settings decide on each render
 * which lines appear and which paper the styles see. StoreLines builds the head from the company's
 * profile, and Amount lays out each row of the totals.
 */
import {
  formatDateTime,
  formatMoney,
  formatPhone,
  formatTaxId,
  type ReceiptSettings,
  taxIdKind,
} from '@torvi/contracts';
import type { Ref } from 'react';
import { useStyleSheet } from '#core/browser/useStyleSheet.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { storeAddress } from '../shared/storeAddress.ts';
import sampleStyles from './sampleReceipt.css?inline';

/**
 * Prices are whole cents, and the underscore only separates the digits: 49_90 is 4990. The names
 * also serve as React keys, so they have to differ.
 */
const items = [
  { name: 'Camiseta básica', variant: 'Preta / M', quantity: 2, priceCents: 49_90 },
  { name: 'Calça jogger', variant: 'Cinza / G', quantity: 1, priceCents: 119_90 },
];
/**
 * 2 x 4990 + 1 x 11990 = 21970 cents.
 */
const subtotalCents = items.reduce((sum, item) => sum + item.quantity * item.priceCents, 0);
/**
 * Kept positive; the minus sign is added to the text where the row is drawn.
 */
const discountCents = 10_00;
/**
 * 21970 - 1000 = 20970 cents, shown both as the total and as the Pix payment, so the sale comes
 * out fully paid.
 */
const totalCents = subtotalCents - discountCents;

interface SampleReceiptProps {
  settings: ReceiptSettings;
  /** What the test print sends to the printer. */
  ref?: Ref<HTMLElement> | undefined;
}

/** A made-up sale on the store's receipt. Its look is `sampleReceipt.css` alone, which is printed with it. */
export function SampleReceipt({ settings, ref }: SampleReceiptProps) {
  useStyleSheet(sampleStyles);
  const { user } = useMe();
  // Taken anew on each render, in the time zone of the browser rather than one from the settings.
  const now = formatDateTime(Date.now(), Intl.DateTimeFormat().resolvedOptions().timeZone);

  return (
    <article
      ref={ref}
      aria-label="Prévia do recibo"
      className="sample-receipt"
      data-paper={settings.paperWidth}
    >
      <StoreLines settings={settings} />
      {settings.headerText && <p className="typed">{settings.headerText}</p>}
      <hr />
      <p className="row">
        <span className="strong">Venda nº 1024</span>
        <span>{now}</span>
      </p>
      {settings.showCustomer && <p>Cliente: Mariana Alves Duarte</p>}
      {settings.showSeller && <p>Vendedor(a): {user.name}</p>}
      <hr />
      {items.map(({ name, variant, quantity, priceCents }) => (
        <div key={name}>
          <p>
            {name} <span className="muted">({variant})</span>
          </p>
          <p className="row">
            <span className="muted">
              {quantity} x {formatMoney(priceCents)}
            </span>
            <span>{formatMoney(quantity * priceCents)}</span>
          </p>
        </div>
      ))}
      <hr />
      <Amount label="Subtotal" text={formatMoney(subtotalCents)} />
      <Amount label="Desconto" text={`-${formatMoney(discountCents)}`} />
      <Amount label="TOTAL" text={formatMoney(totalCents)} className="total" />
      <Amount label="Pix" text={formatMoney(totalCents)} />
      <hr />
      {settings.footerText && <p className="typed">{settings.footerText}</p>}
      <p className="typed muted small">Não é documento fiscal</p>
    </article>
  );
}

/**
 * A line needs both its switch turned on and a value in the profile, so an incomplete profile
 * leaves no empty paragraphs. The store's name has no switch.
 */
function StoreLines({ settings }: { settings: ReceiptSettings }) {
  const { company } = useMe();
  const { name, legalName, document, logoUrl } = company;
  const address = storeAddress(company);
  // "||" rather than "??", so that an empty phone also falls back to the WhatsApp number.
  const phone = company.phone || company.whatsapp;
  return (
    <>
      {settings.showLogo && logoUrl && (
        // Whole, so that the printer's own window finds it too.
        <img className="logo" src={new URL(logoUrl, location.origin).href} alt="" />
      )}
      <p className="store">{name}</p>
      {settings.showDocument && legalName && <p className="centered muted">{legalName}</p>}
      {settings.showDocument && document && (
        <p className="centered muted">
          {taxIdKind(document)} {formatTaxId(document)}
        </p>
      )}
      {settings.showAddress && address && <p className="centered muted">{address}</p>}
      {settings.showPhone && phone && <p className="centered muted">Tel.: {formatPhone(phone)}</p>}
    </>
  );
}

/**
 * className defaults to an empty string because the template below would otherwise write
 * "undefined" into the class.
 */
function Amount({
  label,
  text,
  className = '',
}: Record<'label' | 'text', string> & { className?: string }) {
  return (
    <p className={`row ${className}`}>
      <span>{label}</span>
      <span>{text}</span>
    </p>
  );
}
