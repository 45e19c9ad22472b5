/*
 * Puts the store's payment settings on one page with a single form for the payment methods and the
 * Pix data. The cards write to that form, and the scaffold around them receives the saving state
 * from `useSettingsSection`. Because the form is shared, a fault in the Pix data holds back saving
 * for the whole page, including changes to the methods.
 */
import { Badge, cardClasses, cx, IconTile } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsSection } from '#core/settings/useSettingsSection.ts';
import CaretRight from '~icons/ph/caret-right-bold';
import Globe from '~icons/ph/globe-fill';
import { MethodsCard } from './MethodsCard.tsx';
import { methodListOf } from './methodList.ts';
import { PixCard } from './PixCard.tsx';
import { pixFaults } from './pixKey.ts';
import { StoreCreditCard } from './StoreCreditCard.tsx';

export function PaymentSettingsPage() {
  // Only these two fields of the payment section belong to this form. The online payment settings
  // have their own page and are merely linked from here.
  const { form, state } = useSettingsSection('payment', { fields: ['methods', 'pix'] });
  // Both the methods card and the store credit card work on this one list, so their changes end up
  // in the same form.
  const list = methodListOf(form);
  // Counts the keys and not their values, so `pixFaults` has to leave out a field without a fault;
  // a key set to undefined would block saving.
  const isPixAtFault = Object.keys(pixFaults(form.values.pix)).length > 0;

  return (
    <SettingsScaffold
      {...state}
      title="Formas de pagamento e Pix"
      description="O que você aceita no balcão e no catálogo, com as taxas de cada forma. As taxas entram no cálculo do lucro e nas finanças."
      saveDisabled={isPixAtFault}
      saveHint={isPixAtFault ? 'Confira os dados do Pix para salvar.' : undefined}
    >
      <MethodsCard list={list} canEdit={state.canEdit} />
      <OnlinePaymentLink />
      <PixCard form={form} />
      <StoreCreditCard list={list} />
    </SettingsScaffold>
  );
}

/**
 * Leads to the online payment page and shows whether that payment is switched on.
 */
function OnlinePaymentLink() {
  // Read from the session and not from the form, so unsaved edits on this page don't affect the
  // badge.
  const { enabled } = useMe().company.settings.payment.online;
  return (
    <Link
      to={paths.onlinePaymentSettings}
      className={cx(
        cardClasses({ interactive: true }),
        'group flex items-center gap-3.5 px-4 py-3.5 sm:px-5',
      )}
    >
      <IconTile tone="neutral" className="size-10 rounded-lg [&_svg]:size-5">
        <Globe />
      </IconTile>
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1 font-semibold text-title">
          Pagamento online no catálogo
          <Badge tone={enabled ? 'success' : 'neutral'}>{enabled ? 'Ligado' : 'Desligado'}</Badge>
        </span>
        <span className="block text-caption text-ink-3">
          Pix, cartão e boleto pelo site, com Mercado Pago ou Asaas.
        </span>
      </span>
      <CaretRight
        aria-hidden="true"
        className="size-4 shrink-0 text-ink-3 transition-transform duration-fast group-hover:translate-x-0.5 motion-reduce:transform-none"
      />
    </Link>
  );
}
