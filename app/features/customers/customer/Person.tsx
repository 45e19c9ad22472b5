/*
 * Turns a customer's phone, e-mail and tags into a compact strip on phones and a card on desktop.
 * The contact lines, tag badges and click handlers are prepared once and shared by both layouts,
 * so a change to them affects both. The buttons for messages and calls appear only when there is a
 * phone number.
 */
import {
  type Customer,
  formatPhone,
  greeting,
  phoneLink,
  storeNameWithNoun,
  whatsappLink,
} from '@torvi/contracts';
import { Avatar, Badge, Button, Card, useIsDesktop } from '@torvi/ui';
import { openLink } from '#core/browser/openLink.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import Phone from '~icons/ph/phone';
import WhatsappLogo from '~icons/ph/whatsapp-logo';

/** Shows a customer's contact details and tags, with buttons for WhatsApp and phone calls. */
export function Person({ customer }: { customer: Customer }) {
  const { company } = useMe();
  const isDesktop = useIsDesktop();
  const { name, phone, email, tags } = customer;
  // The first entry is the main line, the second an optional extra. Phone and e-mail give both; an
  // e-mail alone moves to the first place and leaves the second empty, so it isn't shown twice;
  // with neither, the first reads "Sem telefone".
  const contact = [phone ? formatPhone(phone) : (email ?? 'Sem telefone'), phone && email];
  // Opens WhatsApp with a greeting already written, which names the customer and the store.
  const greet = () =>
    openLink(
      whatsappLink(phone, `${greeting(name)} Aqui é da ${storeNameWithNoun(company.name)}. 😊`),
    );
  // The empty fallback only satisfies the type, since the button for calls isn't rendered without
  // a phone.
  const call = () => openLink(phoneLink(phone ?? ''));
  // The tag's text serves as its React key, so a customer's tags must be distinct.
  const tagBadges = tags.length > 0 && (
    <span className="flex flex-wrap gap-1.5">
      {tags.map((tag) => (
        <Badge key={tag}>{tag}</Badge>
      ))}
    </span>
  );

  // The strip has no text with the name, because CustomerView shows it as the page heading on
  // phones. Filtering drops the empty second contact line.
  if (!isDesktop) {
    return (
      <section aria-label="Contato" className="flex items-center gap-3 p-4">
        <Avatar name={name} size={44} />
        <div className="grid min-w-0 grow gap-0.5 text-label">
          {contact.filter(Boolean).map((line) => (
            <p key={line} className="cut text-ink-2 first:text-ink">
              {line}
            </p>
          ))}
          {tagBadges}
        </div>
        {phone && (
          <>
            <Button
              variant="soft"
              aria-label="WhatsApp"
              className="w-11 shrink-0 rounded-full px-0"
              onClick={greet}
            >
              <WhatsappLogo />
            </Button>
            <Button
              variant="outline"
              aria-label="Ligar"
              className="w-11 shrink-0 rounded-full px-0"
              onClick={call}
            >
              <Phone />
            </Button>
          </>
        )}
      </section>
    );
  }
  // Here both contacts share one line where they fit, and the dot is rendered only together with
  // the second one.
  return (
    <Card className="grid grid-cols-1 gap-3 p-5">
      <div className="flex items-center gap-3">
        <Avatar name={name} size={60} />
        {tagBadges}
      </div>
      <div>
        <p className="text-heading font-semibold text-balance wrap-anywhere">{name}</p>
        <div className="overflow-clip text-label text-ink-2">
          {/* When the e-mail wraps to a second line, the negative margin hides the dot in front of it. */}
          <p className="-ml-3 flex flex-wrap wrap-anywhere">
            <span className="pl-3">{contact[0]}</span>
            {contact[1] && (
              <span className="flex min-w-0">
                <span className="w-3 shrink-0 text-center whitespace-pre"> · </span>
                <span className="min-w-0">{contact[1]}</span>
              </span>
            )}
          </p>
        </div>
      </div>
      {phone && (
        <div className="flex gap-2">
          <Button variant="soft" className="grow" leftIcon={<WhatsappLogo />} onClick={greet}>
            WhatsApp
          </Button>
          <Button variant="outline" className="grow" leftIcon={<Phone />} onClick={call}>
            Ligar
          </Button>
        </div>
      )}
    </Card>
  );
}
