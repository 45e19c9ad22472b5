/*
 * Shows the customer's stored details beside a short list of purchases; below the xl breakpoint
 * the two are stacked. The details come straight from the customer object, while the purchases are
 * fetched separately, so the details are readable before the list has loaded or if it fails. The
 * full list belongs to another tab, which the parent opens through a callback.
 */
import {
  type Customer,
  firstName,
  formatDate,
  formatPhone,
  formatTaxId,
  joined,
  taxIdKind,
} from '@torvi/contracts';
import { Button, ListSkeleton } from '@torvi/ui';
import { Fact } from '#core/page/Fact.tsx';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import Cake from '~icons/ph/cake';
import EnvelopeSimple from '~icons/ph/envelope-simple';
import IdentificationCard from '~icons/ph/identification-card';
import MapPin from '~icons/ph/map-pin';
import Note from '~icons/ph/note';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { useCustomerOrders } from '../api/customers.ts';
import { customerAddress, formatBirthday } from '../shared/customerTexts.ts';
import { CustomerOrderRow } from './CustomerOrderRow.tsx';
import { useMayHaveHiddenSales } from './useMayHaveHiddenSales.ts';

/**
 * Limits the rows and also decides whether the link to the full list appears. A total of 4 shows
 * everything without a link; a total of 5 shows four rows and the link.
 */
const shownOrders = 4;

interface SummaryTabProps {
  customer: Customer;
  /**
   * CustomerView switches to the purchases tab here.
   */
  onSeeOrders: () => void;
}

export function SummaryTab({ customer, onSeeOrders }: SummaryTabProps) {
  return (
    <div className="grid grid-cols-1 divide-line max-xl:divide-y xl:grid-cols-2 xl:divide-x">
      <Facts customer={customer} />
      <RecentPurchases customer={customer} onSeeAll={onSeeOrders} />
    </div>
  );
}

/**
 * Texts for the origins worth mentioning. A source without an entry adds no text to the details.
 */
const sources: Readonly<Record<string, string>> = {
  import: 'Importado da agenda',
  catalog: 'Veio pelo catálogo',
};

function Facts({ customer }: { customer: Customer }) {
  const { timezone } = useMe().company;
  const { birthDate, phone, email, document, notes, source } = customer;
  // The check for an own property matters because source can be any string: a plain lookup of
  // "constructor" would return a function inherited from Object.prototype instead of a text.
  const facts = [
    `Cliente desde ${formatDate(customer.createdAt, timezone)}`,
    customer.allowCredit ? 'Liberado para fiado' : 'Fiado bloqueado',
    customer.marketingConsent ? 'Aceita promoções' : 'Não aceita promoções',
    Object.hasOwn(sources, source) && sources[source],
  ];
  // The document and notes rows appear only when filled in, whereas the other rows are passed to
  // Fact even without a value. The document's label comes from the document itself through
  // taxIdKind. The heading's id must stay unique on the page, because aria-labelledby refers to
  // it.
  return (
    <section aria-labelledby="facts" className="grid content-start gap-1 p-4 sm:p-5">
      <h2 id="facts" className="text-title font-semibold">
        Dados da cliente
      </h2>
      <dl className="grid grid-cols-1 gap-4 py-2">
        <Fact icon={<Cake />} label="Aniversário" value={formatBirthday(birthDate)} />
        <Fact icon={<WhatsappLogo />} label="WhatsApp" value={formatPhone(phone)} />
        <Fact icon={<EnvelopeSimple />} label="E-mail" value={email} />
        {document && (
          <Fact
            icon={<IdentificationCard />}
            label={taxIdKind(document)}
            value={formatTaxId(document)}
          />
        )}
        <Fact icon={<MapPin />} label="Endereço" value={customerAddress(customer)} />
        {notes && <Fact icon={<Note />} label="Observações" value={notes} />}
      </dl>
      <p className="text-caption text-ink-3">{joined(' · ', facts)}</p>
    </section>
  );
}

interface RecentPurchasesProps {
  customer: Customer;
  onSeeAll: () => void;
}

/**
 * Until the orders arrive, list.data is undefined and the total counts as 0, which keeps the link
 * hidden. If the member may see only their own sales, an empty result doesn't prove that the
 * customer never bought, so the text then mentions a purchase made with a colleague instead.
 */
function RecentPurchases({ customer, onSeeAll }: RecentPurchasesProps) {
  const list = useCustomerOrders(customer.id);
  const isOwnOnly = useMayHaveHiddenSales(customer);
  return (
    <section aria-labelledby="purchases" className="min-w-0 py-4 sm:py-5">
      <div className="flex items-center justify-between px-4 sm:px-5">
        <h2 id="purchases" className="text-title font-semibold">
          Últimas compras
          {isOwnOnly && (
            <span className="block text-caption font-normal text-ink-3">Só as suas vendas</span>
          )}
        </h2>
        {(list.data?.total ?? 0) > shownOrders && (
          <Button variant="link" aria-label="Ver todas as compras" onClick={onSeeAll}>
            Ver todas
          </Button>
        )}
      </div>
      <ReadRecord
        flush
        read={list}
        title="Não foi possível carregar as compras"
        skeleton={<ListSkeleton rows={3} avatar={false} />}
      >
        {({ items }) =>
          items.length === 0 ? (
            <p className="px-4 pt-2 text-ink-2 sm:px-5">
              {isOwnOnly
                ? `${firstName(customer.name)} já comprou com outra pessoa da equipe.`
                : 'Nenhuma compra ainda.'}
            </p>
          ) : (
            <ul className="divide-y divide-line">
              {items.slice(0, shownOrders).map((order) => (
                <CustomerOrderRow key={order.id} order={order} />
              ))}
            </ul>
          )
        }
      </ReadRecord>
    </section>
  );
}
