/*
 * Shows how an order reaches the customer: method, address or pickup place, schedule, notes,
 * tracking and how the freight was worked out. `DeliveryCard` derives what may be shown and edited
 * from the order, the company settings and the user's permission, then passes plain values to the
 * smaller components below it. One `edit` callback, undefined when editing isn't allowed, controls
 * each button that opens the tracking sheet. The wording comes from `deliveryTexts.ts`, so this
 * code mainly chooses what appears.
 */
import { formatDateTime, isBrought, joined, type Order, whatsappLink } from '@torvi/contracts';
import {
  Button,
  buttonClasses,
  Card,
  CardBody,
  CardHeader,
  Collapsible,
  cx,
  IconButton,
  lateSheet,
  Notice,
} from '@torvi/ui';
import { useState } from 'react';
import { openLink } from '#core/browser/openLink.ts';
import { useCopyWithToast } from '#core/browser/useCopyWithToast.ts';
import { correiosTrackingUrl } from '#core/platform/settings.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Copy from '~icons/ph/copy';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import {
  additionalDeliveryNotes,
  addressLines,
  deliveryMethodLabel,
  etaText,
  freightBreakdownRows,
  mapSearchLink,
  trackingMessage,
} from './deliveryTexts.ts';

/**
 * The dynamic import keeps the form out of the card's own bundle; it is loaded separately.
 */
const TrackingSheet = lateSheet(async () => (await import('./TrackingSheet.tsx')).TrackingSheet);

interface DeliveryCardProps {
  order: Order;
  /**
   * False hides the tracking form and the buttons that open it, but an existing code can still be
   * read, copied and sent.
   */
  canManage: boolean;
}

export function DeliveryCard({ order, canManage }: DeliveryCardProps) {
  const { timezone, settings } = useMe().company;
  const [isTracking, setTracking] = useState(false);
  const { deliveryType, scheduledFor, trackingCode } = order;
  // Three conditions must hold together: permission, a delivery type that is brought to the
  // customer, and an order that isn't canceled.
  const mayTrack = canManage && isBrought(deliveryType) && order.status !== 'canceled';
  // A shipped order shows the tracking section even without a code, to say that it is missing.
  // Other types show it only once they have a code; until then an editor gets just a link to enter
  // one.
  const showsTracking = deliveryType === 'shipping' || trackingCode !== null;
  const pickupAddress = settings.delivery.pickup.address;
  // The order stores only the id of the zone, so the name is looked up in the current settings. A
  // zone that is no longer there gives undefined, and the address is shown without it.
  const zone = settings.delivery.localDelivery.zones.find(
    ({ id }) => id === order.deliveryAddress?.zoneId,
  );
  const notes = additionalDeliveryNotes(order);
  // Undefined rather than a function that does nothing, because the components below use its
  // presence to decide whether to draw a button.
  const edit = mayTrack ? () => setTracking(true) : undefined;
  const eta = etaText(order.shippingQuote?.etaDays ?? null);

  return (
    <Card>
      <CardHeader title="Entrega" subtitle={joined(' · ', [deliveryMethodLabel(order), eta])} />
      <CardBody className="grid grid-cols-1 gap-3 pt-3 sm:pt-3">
        {deliveryType === 'pickup' ? (
          <p>{pickupAddress ? `Retirada em: ${pickupAddress}` : 'Retirada na loja.'}</p>
        ) : (
          <Address address={order.deliveryAddress} zone={zone?.name} />
        )}
        {scheduledFor && <p>Agendado para {formatDateTime(scheduledFor, timezone)}</p>}
        {notes && <p className="whitespace-pre-line text-ink-2 wrap-anywhere">{notes}</p>}
        {showsTracking ? (
          <Tracking order={order} onEdit={edit} />
        ) : (
          edit && (
            <Button variant="link" className="justify-self-start text-label" onClick={edit}>
              Informar código de rastreio
            </Button>
          )
        )}
        <FreightBreakdown order={order} />
      </CardBody>
      {mayTrack && <TrackingSheet order={order} open={isTracking} onOpenChange={setTracking} />}
    </Card>
  );
}

interface AddressProps {
  address: Order['deliveryAddress'];
  /** Name of the delivery zone that set the fee. Undefined: the fee doesn't depend on a zone. */
  zone: string | undefined;
}

function Address({ address, zone }: AddressProps) {
  const lines = addressLines(address);
  // The zone becomes an extra last line unless the district already contains its name. For
  // district "Vila Jardim", zone "Jardim" is left out and zone "Centro" is added. The comparison
  // is case-sensitive.
  const [first, ...rest] = zone && !address?.district?.includes(zone) ? [...lines, zone] : lines;
  // Undefined when the address has nothing to search for, such as only a complement; the text is
  // then shown without the map link.
  const map = mapSearchLink(address);
  // With no line to show, the whole block is left out, map link included.
  if (!first) return null;
  return (
    <address className="grid justify-items-start not-italic">
      <span className="wrap-anywhere">{first}</span>
      {rest.map((line) => (
        <span key={line} className="text-label text-ink-2 wrap-anywhere">
          {line}
        </span>
      ))}
      {map && (
        <a
          href={map}
          target="_blank"
          rel="noopener noreferrer"
          className={`${buttonClasses({ variant: 'link' })} mt-1 text-label`}
        >
          Abrir no Google Maps
        </a>
      )}
    </address>
  );
}

function Tracking({ order, onEdit }: { order: Order; onEdit: (() => void) | undefined }) {
  const { company } = useMe();
  const { copyText } = useCopyWithToast();
  const { trackingCode, carrier, customerPhone } = order;
  // A function, so the message is put together only when the user presses the button to send it.
  const message = () =>
    trackingMessage(order, { storeName: company.name, correiosUrl: correiosTrackingUrl });
  // An empty code is treated like a missing one. Returning here also lets the rest of the
  // component use `trackingCode` as a string.
  if (!trackingCode) {
    return (
      <div className="flex items-center justify-between gap-3 border-t border-line pt-3">
        <p className="text-label text-ink-2">Sem código de rastreio ainda.</p>
        {onEdit && (
          <Button
            variant="outline"
            size="sm"
            aria-label="Informar código de rastreio"
            onClick={onEdit}
          >
            Informar
          </Button>
        )}
      </div>
    );
  }

  // Copying and sending don't depend on `onEdit`, so they stay available to users who can't edit
  // the code.
  return (
    <div className="grid grid-cols-1 gap-2.5 border-t border-line pt-3">
      <div className="flex items-center gap-1">
        <p className="min-w-0 grow">
          <span className="block text-caption text-ink-3">
            {joined(' · ', ['Rastreio', carrier])}
          </span>
          <span className="font-mono wrap-anywhere">{trackingCode}</span>
        </p>
        <IconButton
          aria-label="Copiar código de rastreio"
          title="Copiar código"
          onClick={() => copyText(trackingCode, 'Código copiado.')}
        >
          <Copy />
        </IconButton>
        {onEdit && (
          <Button
            variant="outline"
            size="sm"
            aria-label="Editar código de rastreio"
            onClick={onEdit}
          >
            Editar
          </Button>
        )}
      </div>
      <Button
        block
        variant="soft"
        leftIcon={<WhatsappLogo aria-hidden="true" />}
        onClick={() => openLink(whatsappLink(customerPhone, message()))}
      >
        Enviar rastreio pelo WhatsApp
      </Button>
    </div>
  );
}

/** Number of characters above which a text takes both columns. */
const longText = 22;

function FreightBreakdown({ order: { shippingQuote: quote } }: { order: Order }) {
  // An order without a quote has nothing to explain and gives no rows.
  const rows = quote ? freightBreakdownRows(quote) : [];
  // The check on `quote` also narrows its type for the lines that follow.
  if (!quote || rows.length === 0) return null;
  const { notes, method } = quote.breakdown;
  // A row takes both columns when its label or its value is longer than `longText`. "Localização
  // do destino" has exactly 22 characters and fits in one column, while "Entrega própria cobrada
  // por distância" takes two. The notice about estimated prices appears only for the `calculated`
  // method.
  return (
    <Collapsible
      flush
      title="Como calculamos o frete"
      className="-mx-4 -mb-4 border-t border-line sm:-mx-5 sm:-mb-5 sm:px-1"
    >
      {notes.length > 0 && (
        <ol className="mb-3 list-decimal pl-5 text-label text-ink-2">
          {notes.map((note) => (
            <li key={note}>{note}</li>
          ))}
        </ol>
      )}
      <dl className="grid grid-cols-2 gap-x-4 gap-y-2.5 text-label">
        {rows.map(({ label, value }) => (
          <div
            key={label}
            className={cx(Math.max(label.length, value.length) > longText && 'col-span-2')}
          >
            <dt className="text-caption text-ink-3">{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      {method === 'calculated' && (
        <Notice className="mt-3">
          Valor estimado pela tabela de referência dos Correios. O preço no balcão pode variar um
          pouco.
        </Notice>
      )}
    </Collapsible>
  );
}
