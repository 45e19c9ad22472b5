/*
 * Shows the body of a supplier's details: notices about its state, buttons to contact it, its
 * facts, its totals and its latest purchases. It takes a record that is already loaded and hands
 * it, or parts of it, to smaller components that keep no state of their own. The contact buttons
 * open links built from the record, and the one for WhatsApp adds a greeting in the store's name.
 */
import {
  type SupplierDetails as Details,
  formatInteger,
  formatMoney,
  formatPhone,
  greeting,
  phoneLink,
  type SupplierStats,
  storeNameWithNoun,
  whatsappLink,
} from '@torvi/contracts';
import { Button, Notice, Stat } from '@torvi/ui';
import { openLink } from '#core/browser/openLink.ts';
import { Fact } from '#core/page/Fact.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import EnvelopeSimple from '~icons/ph/envelope-simple';
import MapPin from '~icons/ph/map-pin';
import Note from '~icons/ph/note';
import Phone from '~icons/ph/phone';
import User from '~icons/ph/user';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { supplierAddress } from '../shared/supplierTexts.ts';
import { RecentPurchases } from './RecentPurchases.tsx';

export function SupplierDetails({ supplier }: { supplier: Details }) {
  const { contactName, whatsapp, notes, isActive, deletedAt, stats } = supplier;
  // At most one of the two notices appears: a deleted supplier gets the warning alone, even if it
  // is inactive too. Notes get a row only when there is text, while contact, WhatsApp and address
  // are handed to Fact even when they are absent.
  return (
    <div className="grid grid-cols-1 gap-4">
      {deletedAt && (
        <Notice tone="warning">Fornecedor excluído. Restaure para usar de novo nas compras.</Notice>
      )}
      {!deletedAt && !isActive && (
        <Notice>Inativo: não aparece na escolha de fornecedor das compras.</Notice>
      )}
      <ContactButtons supplier={supplier} />
      <dl className="grid grid-cols-1 gap-x-4 gap-y-3.5 md:grid-cols-2">
        <Fact icon={<User />} label="Contato" value={contactName} />
        <Fact icon={<WhatsappLogo />} label="WhatsApp" value={formatPhone(whatsapp)} />
        <Fact wide icon={<MapPin />} label="Endereço" value={supplierAddress(supplier)} />
        {notes && <Fact wide icon={<Note />} label="Observações" value={notes} />}
      </dl>
      <Figures stats={stats} />
      <RecentPurchases {...supplier} />
    </div>
  );
}

function ContactButtons({ supplier }: { supplier: Details }) {
  const { contactName, whatsapp, phone, email } = supplier;
  const { company } = useMe();
  // An empty row would still take up a gap in the grid around it. The check has to stay below
  // useMe, because a hook must not follow an early return.
  if (!whatsapp && !phone && !email) return null;

  // Only the WhatsApp button uses this text. The phone and e-mail links carry no message.
  const message = `${greeting(contactName)} Aqui é da ${storeNameWithNoun(company.name)}.`;
  return (
    <div className="flex flex-wrap gap-2 max-md:*:grow">
      {whatsapp && (
        <Button
          variant="soft"
          leftIcon={<WhatsappLogo />}
          onClick={() => openLink(whatsappLink(whatsapp, message))}
        >
          WhatsApp
        </Button>
      )}
      {phone && (
        <Button variant="outline" leftIcon={<Phone />} onClick={() => openLink(phoneLink(phone))}>
          {formatPhone(phone)}
        </Button>
      )}
      {email && (
        <Button
          variant="outline"
          leftIcon={<EnvelopeSimple />}
          onClick={() => openLink(`mailto:${email}`)}
        >
          E-mail
        </Button>
      )}
    </div>
  );
}

/**
 * Shows totals of purchases and unpaid bills. They stay visible even if the user hides the store's amounts of money.
 */
function Figures({ stats }: { stats: SupplierStats }) {
  const { purchasesCount, totalPurchasedCents, openPayablesCents, overduePayablesCents } = stats;
  // Formatted once for both cases below: an amount above zero is shown in red, zero in the normal
  // color.
  const overdue = formatMoney(overduePayablesCents);
  return (
    <div className="grid grid-cols-2 gap-x-3 gap-y-4 rounded-2xl bg-surface-2 p-4 md:grid-cols-4">
      <Stat label="Compras" value={formatInteger(purchasesCount)} />
      <Stat label="Total comprado" value={formatMoney(totalPurchasedCents)} />
      <Stat label="A pagar" value={formatMoney(openPayablesCents)} />
      <Stat
        label="Vencido"
        value={overduePayablesCents > 0 ? <span className="text-danger">{overdue}</span> : overdue}
      />
    </div>
  );
}
