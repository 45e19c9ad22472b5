import type { DeliverySettings, ShippingOrigin } from '@torvi/contracts';
import { Chip, Notice, useIsDesktop } from '@torvi/ui';
import { useMemo, useState } from 'react';
import { scrollToSection } from '#core/browser/scrollToSection.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsSection } from '#core/settings/useSettingsSection.ts';
import Calculator from '~icons/ph/calculator';
import { useShippingOrigin } from '../api/shipping.ts';
import { LocalDeliverySection } from '../local/LocalDeliverySection.tsx';
import { StoreLocationCard } from '../location/StoreLocationCard.tsx';
import { PostSection } from '../post/PostSection.tsx';
import { RulesSection } from '../rules/RulesSection.tsx';
import { ShippingSimulator } from '../simulator/ShippingSimulator.tsx';
import { checkDelivery, cleanDelivery } from './deliveryChecks.ts';
import { PickupCard } from './PickupCard.tsx';

/** Links to the cards of the form. The keys are the ids of the cards, which URLs can contain after the "#". */
const cards = {
  retirada: 'Retirada',
  'entrega-propria': 'Entrega própria',
  correios: 'Correios',
  regras: 'Regras por região',
};
/**
 * Links to two further cards. Desktops show these cards beside the form, so the links are only needed on smaller
 * screens.
 */
const sideCards = { simulador: 'Simulador', localizacao: 'Localização' };

/** Edits how customers of the catalogue receive their orders, and what they pay for it. */
export function ShippingPage() {
  const { company } = useMe();
  const canSimulate = usePermission(['settings.manage', 'orders.manage'], 'any');
  const isDesktop = useIsDesktop();
  const savedOrigin = useShippingOrigin(company, canSimulate);
  /**
   * Store location that the simulator or the location card has received since the page was opened. Used in place of
   * `savedOrigin`.
   */
  const [newerOrigin, setNewerOrigin] = useState<ShippingOrigin>();
  const { form, state } = useSettingsSection('delivery', {
    check: checkDelivery,
    clean: cleanDelivery,
  });
  const { values, saved } = form;
  const { pickup, localDelivery, shipping } = values;
  /** Memoized, since the simulator sends a new request for every new object. */
  const quotable = useMemo(() => cleanDelivery(values, saved), [values, saved]);
  // Checked at every change, not only when a field loses focus: one field can make another one invalid.
  const faults = checkDelivery(form.values);
  const hasFaults = Object.keys(faults).length > 0;

  const links = Object.entries({ ...cards, ...(!isDesktop && sideCards) }).filter(
    ([id]) => id !== 'simulador' || canSimulate,
  );

  /** Returns the props with which a card edits its part of the settings. */
  const part = <Name extends keyof DeliverySettings>(name: Name) => ({
    values: form.values[name],
    onChange: (changes: Partial<DeliverySettings[Name]>) =>
      form.set({ [name]: { ...form.get().values[name], ...changes } }),
    errors: { ...form.errors, ...faults },
  });

  return (
    <SettingsScaffold
      {...state}
      title="Frete e entrega"
      description="Como o cliente recebe os pedidos do catálogo. O frete é sempre recalculado no pedido, com os produtos e o CEP do cliente."
      width="xl"
      actions={
        !isDesktop &&
        canSimulate && (
          <HeaderAction
            icon={<Calculator />}
            label="Simular frete"
            onClick={() => scrollToSection('simulador')}
          />
        )
      }
      saveDisabled={hasFaults}
      saveHint={hasFaults ? 'Corrija os campos marcados para salvar.' : undefined}
      asideLabel="Simulador e localização da loja"
      aside={
        <>
          {canSimulate && (
            <ShippingSimulator
              settings={quotable}
              isUnsaved={state.isDirty}
              onOrigin={setNewerOrigin}
            />
          )}
          <StoreLocationCard
            origin={newerOrigin ?? savedOrigin.data}
            isLoading={savedOrigin.isFetching}
            onLocated={setNewerOrigin}
          />
        </>
      }
      lead={
        <nav
          aria-label="Ir para"
          className="-mx-4 flex gap-2 overflow-x-auto px-4 sm:mx-0 sm:flex-wrap sm:px-0 *:shrink-0"
        >
          {links.map(([id, label]) => (
            <Chip key={id} onClick={() => scrollToSection(id)}>
              {label}
            </Chip>
          ))}
        </nav>
      }
    >
      {!pickup.enabled && !localDelivery.enabled && !shipping.enabled && (
        <Notice tone="warning" title="Nenhuma forma de entrega ligada">
          Sem retirada, entrega ou envio, o cliente não consegue escolher como receber o pedido no
          catálogo.
        </Notice>
      )}
      <PickupCard {...part('pickup')} />
      <LocalDeliverySection {...part('localDelivery')} />
      <PostSection {...part('shipping')} />
      <RulesSection
        rules={values.rules}
        onChange={(rules) => form.set({ rules })}
        errors={{ ...form.errors, ...faults }}
      />
    </SettingsScaffold>
  );
}
