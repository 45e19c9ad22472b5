import { formatMoney } from '@torvi/contracts';
import {
  Button,
  Field,
  ignoreScannedEnter,
  MoneyInput,
  OptionCards,
  Select,
  Sheet,
} from '@torvi/ui';
import { type SubmitEvent, useId } from 'react';
import { usePostalCode } from '#core/address/usePostalCode.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';
import { useSheetForm } from '../shared/useSheetForm.ts';
import { DeliveryAddressFields } from './DeliveryAddressFields.tsx';
import { addressOf, deliveryFormOf, deliveryOptions, isBrought } from './deliveryForm.ts';

const savedDelivery = () => deliveryFormOf(useCartStore.getState());

/** How the goods leave the shop, for what fee, and where they go. */
export function DeliverySheet({ open, onOpenChange }: SheetControl) {
  const { delivery: settings } = useMe().company.settings;
  const setDelivery = useCartStore((cart) => cart.setDelivery);
  const formId = useId();
  const [form, change] = useSheetForm(open, savedDelivery);
  const lookUpCep = usePostalCode<typeof form.address>(
    (changed) => change(({ address }) => ({ address: changed(address) })),
    open,
  );

  const { type, feeCents, zoneId, address } = form;
  const { feeMode, zones } = settings.localDelivery;
  const hasZones = type === 'delivery' && feeMode === 'zones' && zones.length > 0;
  const chargedCents = isBrought(type) ? feeCents : 0;

  function chooseZone(id: string) {
    const zone = zones.find((each) => each.id === id);
    change({ zoneId: id, ...(zone && { feeCents: zone.feeCents }) });
  }

  function confirm(event: SubmitEvent) {
    event.preventDefault();
    setDelivery(type, chargedCents, isBrought(type) ? addressOf(form) : null);
    onOpenChange(false);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Opções de entrega"
      footer={
        <Button type="submit" form={formId} size="lg" block>
          {chargedCents > 0 ? `Confirmar (${formatMoney(chargedCents)})` : 'Confirmar'}
        </Button>
      }
    >
      <form
        id={formId}
        onSubmit={confirm}
        onKeyDown={ignoreScannedEnter}
        className="grid grid-cols-1 gap-4"
      >
        <OptionCards
          aria-label="Como os produtos saem da loja"
          value={type}
          onChange={(chosen) => change({ type: chosen })}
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
                <Field label="Bairro / região" className="col-span-3">
                  {(control) => (
                    <Select
                      {...control}
                      placeholder="Escolha a região"
                      value={zoneId}
                      onChange={(event) => chooseZone(event.target.value)}
                    >
                      {zones.map((zone) => (
                        <option key={zone.id} value={zone.id}>
                          {`${zone.name} · ${formatMoney(zone.feeCents)}`}
                        </option>
                      ))}
                    </Select>
                  )}
                </Field>
              )}
              <Field label="Taxa de entrega" className={hasZones ? 'col-span-2' : 'col-span-5'}>
                {(control) => (
                  <MoneyInput
                    {...control}
                    value={feeCents}
                    onChange={(cents) => change({ feeCents: cents })}
                  />
                )}
              </Field>
            </div>
            <DeliveryAddressFields
              address={address}
              onChange={(changed) => change({ address: changed })}
              onCepChange={lookUpCep}
            />
          </>
        )}
      </form>
    </Sheet>
  );
}
