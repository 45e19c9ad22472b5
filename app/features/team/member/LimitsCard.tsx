import { decimalText } from '@torvi/contracts';
import { DecimalInput } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Percent from '~icons/ph/percent-bold';
import type { MemberAccess } from './memberAccess.ts';

/** Edits a member's maximum discount and commission. If a field is empty, the store's default applies. */
export function LimitsCard({ form }: { form: Form<MemberAccess> }) {
  const { sales } = useMe().company.settings;
  const usualCommission = decimalText(sales.defaultCommissionPercent, 0, 2);
  return (
    <SettingsCard icon={<Percent />} title="Limites">
      <div className="grid gap-4 sm:grid-cols-2">
        <FormField
          form={form}
          name="maxDiscountPercent"
          label="Desconto máximo"
          hint={`Em branco = limite da loja (${sales.maxDiscountPercent}%).`}
        >
          {(control) => (
            <DecimalInput
              {...control}
              {...form.value('maxDiscountPercent')}
              decimals={0}
              allowEmpty
              placeholder={String(sales.maxDiscountPercent)}
            />
          )}
        </FormField>
        <FormField
          form={form}
          name="commissionPercent"
          label="Comissão sobre vendas"
          hint={
            sales.commissionEnabled
              ? `Em branco = comissão padrão (${usualCommission}%). A mudança vale também para as vendas já feitas.`
              : 'Ative a comissão em Configurações > Pedidos e vendas.'
          }
        >
          {(control) => (
            <DecimalInput
              {...control}
              {...form.value('commissionPercent')}
              allowEmpty
              placeholder={usualCommission}
            />
          )}
        </FormField>
      </div>
    </SettingsCard>
  );
}
