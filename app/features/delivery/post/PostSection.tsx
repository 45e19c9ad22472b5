/*
 * Draws the settings card for postal shipping. The form values live in the parent: the card reads
 * `values` and reports each edit through `onChange` as a partial change. `feeMode` picks the body
 * of the card: "calculated" hands its own group of settings to `CalculatedFields`, while the other
 * two modes share the name and delivery time fields and differ in a price field or a notice. The
 * card's own state covers just the explanation sheet, which `CalculatedFields` opens through
 * `explain`.
 */
import { deliveryLimits, maxLabelLength } from '@torvi/contracts';
import { InputField, lateSheet, MoneyField, Notice } from '@torvi/ui';
import { useState } from 'react';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Package from '~icons/ph/package-fill';
import type { DeliverySectionProps } from '../shared/DeliverySectionProps.ts';
import { TitledOptions } from '../shared/TitledOptions.tsx';
import { CalculatedFields } from './CalculatedFields.tsx';
import type { PostTab } from './PostSheet.tsx';

/**
 * The sheet is imported by a function, so its module and the price table it pulls in can load
 * apart from this card. The `PostTab` import above is type-only and is erased, so it does not undo
 * that.
 */
const PostSheet = lateSheet(async () => (await import('./PostSheet.tsx')).PostSheet);

/**
 * `as const` keeps each value a literal type instead of `string`, so it can serve as a fee mode.
 */
const feeModes = [
  { value: 'calculated', label: 'Calculado', description: 'PAC e SEDEX pelo CEP' },
  { value: 'fixed', label: 'Valor fixo', description: 'Mesmo valor para o Brasil' },
  { value: 'to_agree', label: 'A combinar', description: 'Você informa depois' },
] as const;

/** Edits how the store sends orders by post or carrier, and what customers pay for it. */
export function PostSection({ values, onChange, errors }: DeliverySectionProps<'shipping'>) {
  // `calculated` is a nested group. Its edits are spread over the current group before they go up,
  // so `onChange` gets the complete group and not just the changed fields.
  const { enabled, feeMode, feeCents, label, estimate, calculated } = values;
  const [tab, setTab] = useState<PostTab>('como');
  // Kept apart from `tab`, so closing the sheet does not change which tab was last shown.
  const [isExplained, setExplained] = useState(false);

  // Sets the tab and opens the sheet in one event. React batches both updates, so with the sheet
  // closed on "como", `explain('tabela')` opens it directly on the table.
  function explain(wanted: PostTab) {
    setTab(wanted);
    setExplained(true);
  }

  return (
    <SettingsCard
      id="correios"
      icon={<Package />}
      title="Envio pelos Correios"
      description="Para clientes de outras cidades e estados."
      power={{
        title: 'Enviar pelos Correios ou transportadora',
        description: 'O cliente vê as opções de envio com valor e prazo.',
        checked: enabled,
        // Sends `enabled` alone, so switching the service off does not touch the fee mode, price
        // or texts.
        onCheckedChange: (isOn) => onChange({ enabled: isOn }),
      }}
    >
      <TitledOptions
        title="Como cobrar o frete"
        columns={3}
        value={feeMode}
        onChange={(mode) => onChange({ feeMode: mode })}
        options={feeModes}
      />
      {feeMode === 'calculated' ? (
        <CalculatedFields
          values={calculated}
          onChange={(changes) => onChange({ calculated: { ...calculated, ...changes } })}
          errors={errors}
          onExplain={explain}
        />
      ) : (
        <>
          <InputField
            label="Nome da opção"
            hint="Como o cliente vê no catálogo."
            error={errors['shipping.label']}
            maxLength={maxLabelLength}
            placeholder="Envio pelos Correios"
            value={label}
            onChange={({ target }) => onChange({ label: target.value })}
          />
          {feeMode === 'fixed' ? (
            <MoneyField
              label="Valor do frete"
              hint="Mesmo valor para qualquer CEP."
              value={feeCents}
              onChange={(cents) => onChange({ feeCents: cents })}
            />
          ) : (
            <Notice>O pedido chega sem frete. Você calcula e combina o valor com o cliente.</Notice>
          )}
          <InputField
            label="Prazo"
            hint="Ex.: 3 a 10 dias úteis após a postagem."
            maxLength={deliveryLimits.estimateLength}
            placeholder="3 a 10 dias úteis"
            value={estimate}
            onChange={({ target }) => onChange({ estimate: target.value })}
          />
        </>
      )}
      <PostSheet open={isExplained} onOpenChange={setExplained} tab={tab} onTabChange={setTab} />
    </SettingsCard>
  );
}
