import {
  type CalculatedShipping,
  deliveryLimits,
  type FieldMessages,
  formatKg,
  formatMoney,
  type PackageDimensions,
  postalServices,
  postalShippingRules,
  roundHalfUp,
} from '@torvi/contracts';
import {
  Button,
  Checkbox,
  Chip,
  cx,
  DecimalField,
  DecimalInput,
  Fault,
  Field,
  MoneyField,
  Notice,
  SwitchRow,
} from '@torvi/ui';
import type { PostTab } from './PostSheet.tsx';

const services = {
  pac: { label: 'PAC', text: 'Mais barato, chega em mais dias' },
  sedex: { label: 'SEDEX', text: 'Mais rápido, custa mais' },
};

const adjustments = [-30, -15, 0, 10];
const adjustmentLabel = (percent: number) =>
  percent === 0 ? 'Sem ajuste' : `${percent > 0 ? '+' : ''}${percent}%`;

/**
 * Price of a 300 g parcel between two state capitals, sent by the postal service PAC. Used in an example of the price
 * adjustment.
 */
const examplePacCents = 34_02;

interface CalculatedFieldsProps {
  values: CalculatedShipping;
  onChange: (changes: Partial<CalculatedShipping>) => void;
  errors: FieldMessages;
  onExplain: (tab: PostTab) => void;
}

/** Edits which postal services the store offers, and how it adjusts their prices and delivery times. */
export function CalculatedFields({ values, onChange, errors, onExplain }: CalculatedFieldsProps) {
  const { adjustPercent, handlingFeeCents, extraDays, declaredValue, defaultPackage } = values;
  const exampleCents = Math.max(roundHalfUp(examplePacCents * (1 + adjustPercent / 100)), 0);

  const toggle = (service: (typeof postalServices)[number]) =>
    onChange({
      services: postalServices.filter(
        (each) => values.services.includes(each) !== (each === service),
      ),
    });

  return (
    <>
      <fieldset className="grid min-w-0 gap-1.5">
        <legend className="mb-1.5 font-medium text-label">Serviços oferecidos</legend>
        <div className="grid gap-2 @min-[34rem]:grid-cols-2">
          {postalServices.map((service) => {
            const isOffered = values.services.includes(service);
            return (
              <div
                key={service}
                className={cx(
                  'rounded-lg border px-3.5 py-2.5',
                  isOffered ? 'border-primary bg-primary-soft' : 'border-line',
                )}
              >
                <Checkbox
                  checked={isOffered}
                  onCheckedChange={() => toggle(service)}
                  label={services[service].label}
                  description={services[service].text}
                />
              </div>
            );
          })}
        </div>
        <Fault>{errors['shipping.calculated.services']}</Fault>
      </fieldset>
      <Field
        label="Ajuste na tabela"
        hint="Use negativo se você tem desconto (contrato ou plataforma de frete). Ex.: -30."
        error={errors['shipping.calculated.adjustPercent']}
      >
        {(control) => (
          <div className="flex flex-wrap items-center gap-2">
            <DecimalInput
              {...control}
              className="w-32"
              decimals={1}
              {...deliveryLimits.adjustPercent}
              value={adjustPercent}
              onChange={(percent) => onChange({ adjustPercent: percent })}
            />
            {adjustments.map((percent) => (
              <Chip
                key={percent}
                size="sm"
                selected={adjustPercent === percent}
                onClick={() => onChange({ adjustPercent: percent })}
              >
                {adjustmentLabel(percent)}
              </Chip>
            ))}
          </div>
        )}
      </Field>
      {adjustPercent !== 0 && (
        <p className="-mt-2 text-caption text-ink-2">
          Ex.: um PAC de {formatMoney(examplePacCents)} na tabela sai por{' '}
          <b>{formatMoney(exampleCents)}</b>.
        </p>
      )}
      <div className="grid gap-4 @min-[34rem]:grid-cols-2">
        <MoneyField
          label="Embalagem e manuseio"
          hint="Somado uma vez por pedido."
          value={handlingFeeCents}
          onChange={(cents) => onChange({ handlingFeeCents: cents })}
        />
        <DecimalField
          label="Dias para postar"
          hint="Somados ao prazo dos Correios."
          error={errors['shipping.calculated.extraDays']}
          suffix="dias"
          decimals={0}
          max={deliveryLimits.extraDays.max}
          value={extraDays}
          onChange={(days) => onChange({ extraDays: days })}
        />
      </div>
      <SwitchRow
        title="Valor declarado (seguro)"
        description={`Cobre extravio pelo valor dos produtos: ${postalShippingRules.declaredValue.percent}% sobre o que passar de ${formatMoney(postalShippingRules.declaredValue.automaticCoverageCents)}.`}
        checked={declaredValue}
        onCheckedChange={(isOn) => onChange({ declaredValue: isOn })}
      />
      <PackageFields
        box={defaultPackage}
        onChange={(changes) => onChange({ defaultPackage: { ...defaultPackage, ...changes } })}
        errors={errors}
      />
      <div className="flex flex-wrap gap-2">
        <Button variant="outline" size="sm" onClick={() => onExplain('tabela')}>
          Ver tabela de referência
        </Button>
        <Button variant="ghost" size="sm" onClick={() => onExplain('como')}>
          Como calculamos
        </Button>
      </div>
      <Notice>
        O valor é uma estimativa pelo método oficial dos Correios (peso real ou cúbico, faixa de
        peso e trecho). O preço exato só sai no balcão ou numa plataforma de frete.
      </Notice>
    </>
  );
}

interface PackageFieldsProps {
  box: PackageDimensions;
  onChange: (changes: Partial<PackageDimensions>) => void;
  errors: FieldMessages;
}

const sides = [
  { name: 'lengthCm', label: 'Comprimento' },
  { name: 'widthCm', label: 'Largura' },
  { name: 'heightCm', label: 'Altura' },
] as const;

function PackageFields({ box, onChange, errors }: PackageFieldsProps) {
  const { cubicDivisor, cubicExemptUpToGrams } = postalShippingRules;
  const { lengthCm, widthCm, heightCm } = box;
  const cubicGrams = Math.round((lengthCm * widthCm * heightCm * 1_000) / cubicDivisor);
  const sizeFault = errors['shipping.calculated.defaultPackage.size'];
  return (
    <fieldset className="grid min-w-0 gap-3">
      <legend className="mb-2 text-label">
        <span className="block font-medium">Embalagem padrão</span>
        <span className="text-caption text-ink-3">
          Usada para produtos sem peso ou medidas no cadastro.
        </span>
      </legend>
      <div className="grid grid-cols-2 gap-3 @min-[34rem]:grid-cols-4">
        <DecimalField
          label="Peso"
          error={errors['shipping.calculated.defaultPackage.weightGrams']}
          suffix="g"
          decimals={0}
          max={deliveryLimits.weightGrams.max}
          value={box.weightGrams}
          onChange={(weightGrams) => onChange({ weightGrams })}
        />
        {sides.map(({ name, label }) => (
          <DecimalField
            key={name}
            label={label}
            suffix="cm"
            decimals={1}
            max={deliveryLimits.sideCm.max}
            value={box[name]}
            onChange={(side) => onChange({ [name]: side })}
          />
        ))}
      </div>
      {sizeFault ? (
        <Fault>{sizeFault}</Fault>
      ) : (
        <p className="text-caption text-ink-3">
          Peso cúbico de {formatKg(cubicGrams)}.{' '}
          {cubicGrams > cubicExemptUpToGrams
            ? 'Passa de 5 kg: os Correios cobram pelo peso cúbico.'
            : 'Até 5 kg vale o peso real.'}
        </p>
      )}
    </fieldset>
  );
}
