/*
 * Lets the user edit the charges, target margin and rounding from which prices are suggested. All
 * cards share the one form of the 'pricing' section, and its unsaved values also drive the
 * calculator beside them. `pricingFeasibility` judges the same values for the page and for the
 * notice in the margin card, so saving is blocked in exactly the cases where that notice shows its
 * error.
 */
import {
  formatMoney,
  type PricingSettings,
  percentText,
  priceRoundingLabels,
  priceRoundingModes,
  pricingLimits,
  roundPrice,
} from '@torvi/contracts';
import { DecimalInput, Notice, OptionCards } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsSection } from '#core/settings/useSettingsSection.ts';
import ArrowsInLineVertical from '~icons/ph/arrows-in-line-vertical';
import Receipt from '~icons/ph/receipt-fill';
import TrendUp from '~icons/ph/trend-up-fill';
import { PriceCalculator } from './PriceCalculator.tsx';
import { pricingFeasibility } from './pricingFeasibility.ts';

/**
 * `as const` keeps each name a literal type, so that it can pick the matching form field and the
 * matching entry of `pricingLimits`. The rest of each entry is spread into `FormField` as props.
 */
const charges = [
  { name: 'taxPercent', label: 'Impostos', hint: 'Ex.: Simples Nacional sobre a venda.' },
  { name: 'cardFeePercent', label: 'Taxa de cartão', hint: 'Média do que a maquininha cobra.' },
  { name: 'commissionPercent', label: 'Comissão', hint: 'Do vendedor ou do marketplace.' },
  { name: 'otherPercent', label: 'Outros', hint: 'Embalagem, frete grátis, perdas.' },
] as const;

/**
 * R$ 89,37 in cents. Each rounding option shows this amount after `roundPrice` as its label, so
 * the user compares results instead of rules. The caption below prints the same constant.
 */
const exampleCents = 89_37;

export function PriceSettingsPage() {
  const { form, state } = useSettingsSection('pricing');
  // Derived on every render rather than stored, so the save button, its hint and the total of the
  // charges follow each edit at once.
  const { isImpossible, chargesPercent } = pricingFeasibility(form.values);

  return (
    <SettingsScaffold
      {...state}
      title="Formação de preço"
      description="Quanto sai de cada venda e quanto você quer ganhar. O Torvi usa estes números para sugerir o preço no cadastro de produtos e nas compras."
      saveDisabled={isImpossible}
      saveHint={isImpossible ? 'Encargos e margem passam de 100%: ajuste para salvar.' : undefined}
      aside={<PriceCalculator pricing={form.values} />}
      asideLabel="Calculadora de preço"
    >
      <SettingsCard
        icon={<Receipt />}
        title="Custos que saem de cada venda"
        description="Percentuais sobre o preço de venda."
      >
        <div className="grid grid-cols-2 gap-4">
          {charges.map(({ name, ...field }) => (
            <FormField key={name} form={form} name={name} {...field}>
              {(control) => (
                <DecimalInput {...control} {...form.value(name)} max={pricingLimits[name]} />
              )}
            </FormField>
          ))}
        </div>
        <p className="text-ink-2 text-label">
          Somando tudo, <b className="text-ink">{percentText(chargesPercent, 2)}</b> de cada venda
          vão para impostos, taxas e comissão.
        </p>
      </SettingsCard>
      <MarginCard form={form} />
      <SettingsCard
        icon={<ArrowsInLineVertical />}
        title="Arredondamento"
        description="Como o preço sugerido termina."
      >
        <OptionCards
          aria-label="Arredondamento"
          columns={3}
          {...form.value('rounding')}
          options={priceRoundingModes.map((mode) => ({
            value: mode,
            label: formatMoney(roundPrice(exampleCents, mode)),
            description: priceRoundingLabels[mode],
          }))}
        />
        <p className="text-caption text-ink-3">
          Exemplo com um preço calculado de {formatMoney(exampleCents)}.
        </p>
      </SettingsCard>
    </SettingsScaffold>
  );
}

/**
 * Edits the margin and what it is a share of. The same percentage means different profits: 30 % of
 * a sale of R$ 100 is R$ 30, while 30 % on a cost of R$ 100 adds R$ 30 to that cost and to the
 * charges.
 */
function MarginCard({ form }: { form: Form<PricingSettings> }) {
  // A margin of 30 % is a profit of R$ 30 on R$ 100.
  const cents = Math.round(form.values.targetMarginPercent * 100);
  // Shared by both options, since each example is based on R$ 100. The span keeps the currency
  // sign and the number on one line.
  const profit = <span className="whitespace-nowrap">{formatMoney(cents)}</span>;
  return (
    <SettingsCard
      icon={<TrendUp />}
      title="Margem"
      description="O lucro que você quer depois de pagar o custo e os encargos."
    >
      <FormField form={form} name="targetMarginPercent" label="Margem alvo" className="sm:w-1/2">
        {(control) => (
          <DecimalInput
            {...control}
            {...form.value('targetMarginPercent')}
            max={pricingLimits.targetMarginPercent}
          />
        )}
      </FormField>
      <div className="grid grid-cols-1 gap-1.5">
        <p className="font-medium text-label">A margem é calculada</p>
        <OptionCards
          aria-label="A margem é calculada"
          {...form.value('marginMode')}
          options={[
            {
              value: 'sale',
              label: 'Sobre a venda',
              description: <>De cada R$ 100 vendidos, {profit} ficam de lucro.</>,
            },
            {
              value: 'cost',
              label: 'Sobre o custo',
              description: <>Um produto que custa R$ 100 deixa {profit} de lucro.</>,
            },
          ]}
        />
      </div>
      <p className="text-caption text-ink-3">
        Na dúvida, use sobre a venda: é como a maioria das lojas compara margem. Sobre o custo é o
        famoso markup.
      </p>
      <RoomNotice pricing={form.values} />
    </SettingsCard>
  );
}

/**
 * Shows a warning, an error or nothing, depending on how much of the price is already taken. With
 * charges of 30 % and a margin on the sale, a target of 49.99 % shows nothing, 50 % reaches the
 * limit of 80 % and warns, and 69 % reaches 99 % and is an error.
 */
function RoomNotice({ pricing }: { pricing: PricingSettings }) {
  const { chargesPercent, takenPercent, isImpossible, isTight } = pricingFeasibility(pricing);
  const charges = percentText(chargesPercent, 2);
  // Charges plus margin when the margin is on the sale, but the charges alone when it is on the
  // cost. The texts that print this sum appear only in the first mode.
  const taken = percentText(takenPercent, 2);
  // Only a warning, which doesn't block saving. `isTight` is false whenever `isImpossible` is
  // true, so this check can come first without hiding the error.
  if (isTight) {
    return (
      <Notice tone="warning">
        Encargos e margem somam {taken} do preço: sobra pouco para o custo e o preço sugerido fica
        alto.
      </Notice>
    );
  }
  // What is left after this line is the impossible case. With a margin on the cost, the margin
  // takes no share of the price, so that message names only the charges as the thing to lower.
  if (!isImpossible) return null;
  return (
    <Notice tone="danger" role="alert" title="Assim não existe preço que pague tudo">
      {pricing.marginMode === 'sale'
        ? `Encargos (${charges}) e margem (${percentText(pricing.targetMarginPercent, 2)}) somam ${taken} do preço. Diminua a margem ou os encargos.`
        : `Os encargos (${charges}) passam de 99% do preço. Revise impostos, taxas e comissão.`}
    </Notice>
  );
}
