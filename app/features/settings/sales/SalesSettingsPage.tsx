/*
 * Edits the rules for selling: discount limit, commission, additional fee, stock and cash
 * register. All cards share the one form of the 'sales' section, so they are changed and saved
 * together through the scaffold around them. Controls are bound in two ways: those that take a
 * value and a change handler get both from form.value or form.text, while switches read values and
 * call form.set with just their own field. The only check made here is that an enabled fee has a
 * name.
 */
import { maxAmountLabelLength } from '@torvi/contracts';
import { DecimalInput, InputField, OptionCards, SegmentedControl, SwitchRow } from '@torvi/ui';
import { FormField } from '#core/form/FormField.tsx';
import { SettingRow } from '#core/settings/SettingRow.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { SettingsScaffold } from '#core/settings/SettingsScaffold.tsx';
import { useSettingsSection } from '#core/settings/useSettingsSection.ts';
import CashRegister from '~icons/ph/cash-register-fill';
import ListBullets from '~icons/ph/list-bullets';
import Package from '~icons/ph/package-fill';
import Percent from '~icons/ph/percent-fill';
import PlusCircle from '~icons/ph/plus-circle-fill';
import SquaresFour from '~icons/ph/squares-four';

/**
 * Holds no state of its own. What is shown, such as the commission field or the missing name, is
 * worked out from the form's values on each render.
 */
export function SalesSettingsPage() {
  // form carries the values and their setters for the cards; state goes to the scaffold as it is.
  const { form, state } = useSettingsSection('sales');
  // The current values of the form, including edits that aren't saved yet.
  const { values } = form;
  // Trimmed, so that a name of only spaces counts as missing: enabled with '  ' gives true,
  // enabled with 'Embalagem' gives false. While the fee is off the result is false whatever the
  // name is, so an unused, empty name doesn't stop the other settings from being saved.
  const isFeeNameless = values.surchargeEnabled && values.surchargeLabel.trim() === '';

  // saveDisabled and the message at the fee's name depend on the same flag, so saving is held back
  // exactly while that message is chosen. The field for the default commission is rendered only
  // while commission is enabled; its switch sets nothing but commissionEnabled, so hiding the
  // field doesn't itself clear the percentage. The discount limit is entered without decimals,
  // whereas the commission and fee inputs leave that option at its default.
  return (
    <SettingsScaffold
      {...state}
      title="Pedidos e vendas"
      description="Limites de desconto, comissão, taxa adicional, estoque e caixa. Vale para o PDV e para os pedidos do catálogo."
      saveDisabled={isFeeNameless}
    >
      <SettingsCard icon={<Percent />} title="Descontos e comissão" flush>
        <FormField
          form={form}
          name="maxDiscountPercent"
          label="Desconto máximo por venda"
          hint="Vale para toda a equipe. Você pode dar um limite diferente para cada pessoa em Equipe."
          className="p-4 sm:px-5"
        >
          {(control) => (
            <DecimalInput
              {...control}
              {...form.value('maxDiscountPercent')}
              decimals={0}
              className="sm:max-w-40"
            />
          )}
        </FormField>
        <SwitchRow
          title="Calcular comissão dos vendedores"
          description="Mostra a comissão de cada pessoa nas estatísticas de vendedores."
          checked={values.commissionEnabled}
          onCheckedChange={(commissionEnabled) => form.set({ commissionEnabled })}
        />
        {values.commissionEnabled && (
          <FormField
            form={form}
            name="defaultCommissionPercent"
            label="Comissão padrão"
            hint="Usada quando a pessoa não tem uma comissão própria. A mudança vale também para as vendas já feitas."
            className="p-4 sm:px-5"
          >
            {(control) => (
              <DecimalInput
                {...control}
                {...form.value('defaultCommissionPercent')}
                className="sm:max-w-40"
              />
            )}
          </FormField>
        )}
      </SettingsCard>

      <SettingsCard
        icon={<PlusCircle />}
        title="Taxa adicional"
        description="Ex.: taxa de serviço ou de embalagem somada ao total da venda."
        power={{
          title: 'Cobrar taxa adicional',
          description: 'A taxa aparece no PDV e pode ser removida numa venda específica.',
          checked: values.surchargeEnabled,
          // Passes on the switch alone and leaves the name and percentage to their own fields.
          // Turning the fee on while its name is empty makes isFeeNameless true on the next
          // render, so a name has to be entered before saving.
          onCheckedChange: (surchargeEnabled) => form.set({ surchargeEnabled }),
        }}
      >
        <div className="grid grid-cols-[minmax(0,1fr)_7.5rem] gap-4 sm:grid-cols-[minmax(0,1fr)_10rem]">
          <InputField
            label="Nome da taxa"
            error={isFeeNameless && 'Dê um nome para a taxa.'}
            {...form.text('surchargeLabel')}
            maxLength={maxAmountLabelLength}
            placeholder="Taxa de serviço"
          />
          <FormField form={form} name="surchargePercent" label="Percentual">
            {(control) => <DecimalInput {...control} {...form.value('surchargePercent')} />}
          </FormField>
        </div>
      </SettingsCard>

      <SettingsCard icon={<Package />} title="Estoque" flush>
        <SwitchRow
          title="Permitir vender sem estoque"
          description="Se desligado, o PDV bloqueia a venda quando o produto zera."
          checked={values.allowNegativeStock}
          onCheckedChange={(allowNegativeStock) => form.set({ allowNegativeStock })}
        />
        <div className="grid grid-cols-1 gap-2.5 px-4 py-4 sm:px-5">
          <p className="font-medium">Pedidos do catálogo online baixam o estoque</p>
          <OptionCards
            aria-label="Pedidos do catálogo online baixam o estoque"
            {...form.value('catalogStockMode')}
            options={[
              {
                value: 'on_confirm',
                label: 'Ao confirmar o pedido',
                description: 'Você revisa antes (recomendado)',
              },
              {
                value: 'on_create',
                label: 'Ao receber o pedido',
                description: 'Reserva na hora em que o cliente pede',
              },
            ]}
          />
        </div>
      </SettingsCard>

      <SettingsCard icon={<CashRegister />} title="PDV e caixa" flush>
        <SwitchRow
          title="Exigir cliente na venda"
          description="Toda venda precisa de um cliente identificado (bom para fidelização)."
          checked={values.requireCustomer}
          onCheckedChange={(requireCustomer) => form.set({ requireCustomer })}
        />
        <SwitchRow
          title="Exigir caixa aberto para receber em dinheiro"
          description="Garante que todo dinheiro recebido entre na conferência do caixa."
          checked={values.requireOpenCashSession}
          onCheckedChange={(requireOpenCashSession) => form.set({ requireOpenCashSession })}
        />
        <SettingRow
          title="Visualização padrão do PDV"
          description="Como os produtos aparecem ao abrir a tela Vender."
        >
          {(control) => (
            <SegmentedControl
              {...control}
              {...form.value('defaultPosView')}
              options={[
                { value: 'grid', label: 'Grade', icon: <SquaresFour /> },
                { value: 'list', label: 'Lista', icon: <ListBullets /> },
              ]}
            />
          )}
        </SettingRow>
      </SettingsCard>
    </SettingsScaffold>
  );
}
