/*
 * Shows who an order belongs to and offers the ways to reach that person. The name decides between
 * the contact details and the prompt to link a customer, while the phone number alone decides
 * whether the WhatsApp and call buttons appear. Linking and messaging are left to the parent
 * through callbacks; calling is handled here with a phone link.
 */
import { formatPhone, type Order, phoneLink } from '@torvi/contracts';
import { Avatar, Button, Card, CardBody, CardHeader } from '@torvi/ui';
import { openLink } from '#core/browser/openLink.ts';
import { paths } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import Phone from '~icons/ph/phone';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { orderKindLabel } from '../../shared/orderFacts.ts';

interface CustomerCardProps {
  order: Order;
  /** Undefined: the user has no permission to link a customer, or the order already has one. */
  onLink: (() => void) | undefined;
  /**
   * Runs when the WhatsApp button is pressed, so it is reached only for an order that has a phone
   * number.
   */
  onMessage: () => void;
}

export function CustomerCard({ order, onLink, onMessage }: CustomerCardProps) {
  // These fields are checked separately because an order can carry a name without a customer id.
  // The name is then plain text, since there is no customer page to open.
  const { customerId, customerName, customerPhone, customerEmail } = order;
  // The contact line falls back from phone to email to "Sem telefone". The email gets a second
  // line only when there is a phone too, so it never shows twice.
  return (
    <Card>
      <CardHeader title="Cliente" />
      <CardBody className="grid grid-cols-1 gap-3.5 pt-3 sm:pt-3">
        {customerName ? (
          <div className="flex items-center gap-3">
            <Avatar name={customerName} size={44} />
            <div className="min-w-0 text-caption text-ink-2">
              {customerId ? (
                <TextLink
                  to={paths.customer(customerId)}
                  className="block text-body whitespace-normal"
                >
                  {customerName}
                </TextLink>
              ) : (
                <p className="text-body font-medium text-ink wrap-anywhere">{customerName}</p>
              )}
              <p className="wrap-anywhere">
                {customerPhone ? formatPhone(customerPhone) : (customerEmail ?? 'Sem telefone')}
              </p>
              {customerPhone && customerEmail && <p className="wrap-anywhere">{customerEmail}</p>}
            </div>
          </div>
        ) : (
          <div className="flex items-center justify-between gap-3">
            <p className="text-label text-ink-2">{orderKindLabel(order)} sem cliente vinculado.</p>
            {onLink && (
              <Button variant="soft" size="sm" aria-label="Vincular cliente" onClick={onLink}>
                Vincular
              </Button>
            )}
          </div>
        )}
        {customerPhone && (
          <div className="flex gap-2">
            <Button
              variant="soft"
              leftIcon={<WhatsappLogo aria-hidden="true" />}
              className="grow"
              onClick={onMessage}
            >
              Chamar no WhatsApp
            </Button>
            <Button
              variant="outline"
              aria-label="Ligar"
              className="w-11 px-0"
              onClick={() => openLink(phoneLink(customerPhone))}
            >
              <Phone />
            </Button>
          </div>
        )}
      </CardBody>
    </Card>
  );
}
