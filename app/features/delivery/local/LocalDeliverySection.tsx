/*
 * Edits the settings of the store's own delivery service as a controlled form. The chosen fee mode
 * decides which price editor or notice appears, while the delivery estimate is offered in all
 * modes. Edits leave through `onChange` as partial changes, and the new values come back as props.
 * Settings of a mode that isn't selected are hidden but not cleared, so switching modes back and
 * forth doesn't reset them here.
 */
import { type DistancePricing, deliveryLimits } from '@torvi/contracts';
import { DecimalField, InputField, MoneyField, Notice, SwitchRow } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Moped from '~icons/ph/moped-fill';
import type { DeliverySectionProps } from '../shared/DeliverySectionProps.ts';
import { TitledOptions } from '../shared/TitledOptions.tsx';
import { DistanceFields } from './DistanceFields.tsx';
import { ZoneList } from './ZoneList.tsx';

/**
 * The ways to charge for delivery, in display order. `as const` keeps the values as literal types;
 * without it they would widen to `string`. A new mode also needs its own branch in the form below,
 * or choosing it shows no editor.
 */
const feeModes = [
  { value: 'fixed', label: 'Valor fixo', description: 'Mesmo valor para todos' },
  { value: 'zones', label: 'Por bairro', description: 'Um valor por região' },
  { value: 'distance', label: 'Por distância', description: 'Base + valor por km' },
  { value: 'free', label: 'Grátis', description: 'Sem taxa de entrega' },
  { value: 'to_agree', label: 'A combinar', description: 'Você informa depois' },
] as const;

/** Suggested minimum order value when free delivery is switched on. */
const usualThresholdCents = 200_00;

/** Edits the store's own delivery service: fee, area, delivery time and free delivery. */
export function LocalDeliverySection({
  values,
  onChange,
  errors,
}: DeliverySectionProps<'localDelivery'>) {
  // May be empty, in which case the hint about the delivery area says "sua cidade".
  const { city } = useMe().company;
  const { enabled, feeMode, feeCents, zones, distance, freeAboveCents, estimate } = values;
  // `distance` is nested, so a change has to carry the whole object: `{ maxKm: 8 }` is spread over
  // the current values, and the base fee and the other fields stay. Calls made before the next
  // render all start from the same `distance`, so changes that belong together should go into one
  // call.
  const changeDistance = (changes: Partial<DistancePricing>) =>
    onChange({ distance: { ...distance, ...changes } });

  // The maximum radius applies beyond distance pricing. `DistanceFields` has its own input for it,
  // so the one here appears in the other modes, and both write `distance.maxKm`. The free-delivery
  // threshold is hidden in `free` mode, where it would have no effect, but its value is kept. Null
  // means that the threshold is off, while 0 leaves the switch on. Switching it off discards the
  // amount, and switching it on again starts from R$ 200,00.
  return (
    <SettingsCard
      id="entrega-propria"
      icon={<Moped />}
      title="Entrega própria"
      description="Motoboy ou entrega feita pela loja, na sua cidade e arredores."
      power={{
        title: 'Fazer entregas',
        description: 'O cliente informa o endereço e a taxa entra no total do pedido.',
        checked: enabled,
        // Reports the switch alone, so fees, zones and the other settings survive turning the
        // service off and on.
        onCheckedChange: (isOn) => onChange({ enabled: isOn }),
      }}
    >
      <TitledOptions
        title="Como cobrar a entrega"
        columns={5}
        value={feeMode}
        onChange={(mode) => onChange({ feeMode: mode })}
        options={feeModes}
      />
      {feeMode === 'fixed' && (
        <MoneyField
          label="Taxa de entrega"
          hint="Vale para qualquer endereço atendido."
          value={feeCents}
          onChange={(cents) => onChange({ feeCents: cents })}
        />
      )}
      {feeMode === 'zones' && (
        <ZoneList
          zones={zones}
          onChange={(changed) => onChange({ zones: changed })}
          isMissing={errors['localDelivery.zones'] !== undefined}
        />
      )}
      {feeMode === 'distance' && (
        <DistanceFields
          distance={distance}
          onChange={changeDistance}
          errors={errors}
          freeAboveCents={freeAboveCents}
        />
      )}
      {feeMode === 'free' && (
        <Notice>A entrega sai de graça para o cliente em qualquer pedido.</Notice>
      )}
      {feeMode === 'to_agree' && (
        <Notice>
          O pedido chega sem taxa de entrega. Você combina o valor com o cliente pelo WhatsApp.
        </Notice>
      )}
      <div className="grid gap-4 @min-[34rem]:grid-cols-2">
        {feeMode !== 'distance' && (
          <DecimalField
            label="Atende até"
            hint={`Fora de ${city || 'sua cidade'}, a entrega própria só aparece para endereços até esta distância de rua da loja.`}
            error={errors['localDelivery.distance.maxKm']}
            suffix="km"
            decimals={1}
            max={deliveryLimits.maxKm.max}
            value={distance.maxKm}
            onChange={(maxKm) => changeDistance({ maxKm })}
          />
        )}
        <InputField
          className={feeMode === 'distance' ? '@min-[34rem]:col-span-2' : undefined}
          label="Prazo de entrega"
          hint="Aparece para o cliente no catálogo."
          maxLength={deliveryLimits.estimateLength}
          placeholder="Ex.: no mesmo dia para pedidos até 15h"
          value={estimate}
          onChange={({ target }) => onChange({ estimate: target.value })}
        />
      </div>
      {feeMode !== 'free' && (
        <div className="border-line border-t pt-2">
          <SwitchRow
            title="Entrega grátis acima de um valor"
            description="Incentiva o cliente a levar mais. Vale em qualquer modo de cobrança."
            checked={freeAboveCents !== null}
            onCheckedChange={(isOn) =>
              onChange({ freeAboveCents: isOn ? usualThresholdCents : null })
            }
          />
          {freeAboveCents !== null && (
            <MoneyField
              label="Grátis para pedidos a partir de"
              hint="Conta o valor dos produtos, antes do cupom e do frete."
              value={freeAboveCents}
              onChange={(cents) => onChange({ freeAboveCents: cents })}
            />
          )}
        </div>
      )}
    </SettingsCard>
  );
}
