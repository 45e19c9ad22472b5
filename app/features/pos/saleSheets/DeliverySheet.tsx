/*
 * Chooses how the goods leave the store, and sets the fee and address that go with it. The form
 * starts from the delivery saved in the cart, and edits stay in the form until the user confirms.
 * The fee can come from a chosen zone, from the store's rules or from typing; all three write the
 * same form value, so the last one wins. Confirming writes type, fee and address to the cart in
 * one call.
 */
import { formatMoney, isBrought } from '@torvi/contracts';
import { FormSheet, MoneyField, OptionCards, remountOnOpen, SelectField } from '@torvi/ui';
import { useAddressLookup } from '#core/address/useAddressLookup.ts';
import { useForm } from '#core/form/useForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';
import { DeliveryAddressFields } from './DeliveryAddressFields.tsx';
import { addressOf, deliveryFormOf, deliveryOptions } from './deliveryForm.ts';
import { FeeByRules } from './FeeByRules.tsx';

/**
 * Reads the cart once for the form's starting values, without subscribing to it, so later cart
 * changes don't overwrite what is being typed.
 */
const savedDelivery = () => deliveryFormOf(useCartStore.getState());

export const DeliverySheet = remountOnOpen(({ open, onOpenChange }: SheetControl) => {
  const { delivery: settings } = useMe().company.settings;
  const setDelivery = useCartStore((cart) => cart.setDelivery);
  const form = useForm(savedDelivery);
  const { type, feeCents, zoneId, address } = form.values;
  // The lookup passes a function that changes the address. It is applied to `form.get()`, the
  // values at that moment, because the user may have typed a house number while the lookup was
  // running.
  const lookUpCep = useAddressLookup<typeof address>(
    (changed) => form.set({ address: changed(form.get().values.address) }),
    { isOpen: open, emptiesFields: true },
  );
  const { feeMode, zones } = settings.localDelivery;
  // Without zones to choose from, the fee field takes the full width and `FeeByRules` gets an
  // empty zone, even if the form still holds a `zoneId`.
  const hasZones = type === 'delivery' && feeMode === 'zones' && zones.length > 0;
  // The form keeps its fee when the type changes. With 800 cents typed, a type that isn't brought
  // is charged 0, and switching back shows 800 again.
  const chargedCents = isBrought(type) ? feeCents : 0;

  function chooseZone(id: string) {
    const zone = zones.find((each) => each.id === id);
    // Choosing a zone replaces a fee typed before, and the user can still change it afterwards. If
    // no zone has this id, only the id changes and the fee stays.
    form.set({ zoneId: id, ...(zone && { feeCents: zone.feeCents }) });
  }

  function confirm(typed: typeof form.values) {
    // An address typed before switching to a type that isn't brought is not saved: the cart gets
    // null.
    setDelivery(type, chargedCents, isBrought(type) ? addressOf(typed) : null);
    onOpenChange(false);
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Opções de entrega"
      submitLabel={chargedCents > 0 ? `Confirmar (${formatMoney(chargedCents)})` : 'Confirmar'}
      onSubmit={form.submit(confirm)}
    >
      <OptionCards
        aria-label="Como os produtos saem da loja"
        value={type}
        onChange={(chosen) => form.set({ type: chosen })}
        options={deliveryOptions(settings)}
        className="[&>:last-child:nth-child(odd)]:col-span-2"
      />
      {type === 'pickup' && settings.pickup.address && (
        <p className="text-label text-ink-2">Retirada em: {settings.pickup.address}</p>
      )}
      {isBrought(type) && (
        <>
          <div className="grid grid-cols-5 gap-3">
            {hasZones && (
              <SelectField
                label="Bairro / região"
                className="col-span-3"
                placeholder="Escolha a região"
                value={zoneId}
                onChange={(event) => chooseZone(event.target.value)}
              >
                {zones.map((zone) => (
                  <option key={zone.id} value={zone.id}>
                    {`${zone.name} · ${formatMoney(zone.feeCents)}`}
                  </option>
                ))}
              </SelectField>
            )}
            <MoneyField
              label="Taxa de entrega"
              className={hasZones ? 'col-span-2' : 'col-span-5'}
              value={feeCents}
              onChange={(cents) => form.set({ feeCents: cents })}
            />
          </div>
          <FeeByRules
            type={type}
            zipCode={address.zipCode}
            zoneId={hasZones ? zoneId : ''}
            feeCents={feeCents}
            onUse={(cents) => form.set({ feeCents: cents })}
          />
          <DeliveryAddressFields
            address={address}
            onChange={(changed) => form.set({ address: changed })}
            onCepChange={lookUpCep}
          />
        </>
      )}
    </FormSheet>
  );
});
