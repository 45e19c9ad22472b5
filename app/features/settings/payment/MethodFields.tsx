/*
 * Draws the inputs of a single payment method and, below them, an example of what the store
 * receives. All fields read from and write to the one form object passed down, so a change in any
 * of them renders the rest anew with the current values. The type decides which fields appear:
 * fees for everything but cash, instalments only for credit cards. Nothing is saved from here; the
 * owner of the form handles submitting.
 */
import {
  countLabel,
  type FinanceAccount,
  formatMoney,
  maxAmountLabelLength,
  type PaymentMethod,
  type PaymentMethodType,
  paymentMethodLabels,
  paymentMethodTypes,
  percentOf,
} from '@torvi/contracts';
import { Chip, DecimalField, MoneyField, Notice, SelectField } from '@torvi/ui';
import { TextField } from '#core/form/TextField.tsx';
import type { Form } from '#core/form/useForm.ts';
import { isBuiltIn } from './methods.ts';

/**
 * Types offered in the type select. Cash and store credit are left out, so neither can be picked
 * for a method the user adds.
 */
const addableTypes = paymentMethodTypes.filter(
  (type) => type !== 'cash' && type !== 'store_credit',
);
/**
 * Shortcuts offered below the number field, in days. Other values can still be typed, up to 120;
 * 7, for example, simply leaves every chip unselected.
 */
const usualDays = [0, 1, 2, 14, 30];
/**
 * In cents: 100_00 is 10000, a sale of 100.00.
 */
const exampleCents = 100_00;

interface FieldsProps {
  form: Form<PaymentMethod>;
}

interface MethodFieldsProps extends FieldsProps {
  /** Accounts that can receive the money. Null: not loaded yet, or the user may not see them. */
  accounts: FinanceAccount[] | null;
}

/** Shows the fields of a payment method. Which ones there are depends on its type. */
export function MethodFields({ form, accounts }: MethodFieldsProps) {
  // `saved` answers what the method was when the form was opened, `values` what it is now. Focus
  // on the name and the presence of the type select depend on `saved`, so they don't change while
  // the user is typing or picking another type.
  const { saved, values } = form;
  const { type } = values;
  return (
    <>
      <TextField
        form={form}
        name="label"
        label="Nome"
        required
        hint="Como aparece no PDV e no recibo."
        maxLength={maxAmountLabelLength}
        autoFocus={saved.id === ''}
        placeholder="Ex.: Maquininha Stone"
      />
      {!isBuiltIn(saved) && (
        <SelectField
          label="Tipo"
          value={type}
          onChange={({ target }) => form.set({ type: target.value as PaymentMethodType })}
        >
          {addableTypes.map((each) => (
            <option key={each} value={each}>
              {paymentMethodLabels[each]}
            </option>
          ))}
        </SelectField>
      )}
      {type !== 'cash' && <FeeFields form={form} />}
      {type === 'credit_card' && <InstallmentsField form={form} />}
      <DaysField form={form} />
      {accounts && <AccountField form={form} accounts={accounts} />}
      <FeeExample method={values} />
    </>
  );
}

/**
 * The two fees add up: the percentage depends on the sale, the fixed part is charged on top, as
 * `FeeExample` calculates.
 */
function FeeFields({ form }: FieldsProps) {
  return (
    <div className="grid grid-cols-2 gap-3">
      <DecimalField label="Taxa (%)" hint="Da maquininha ou banco." {...form.value('feePercent')} />
      <MoneyField label="Taxa fixa" hint="Por venda, se houver." {...form.value('feeFixedCents')} />
    </div>
  );
}

/**
 * Offers 1 to 24 instalments, from array positions 0 to 23. A select yields text, so the choice is
 * converted back to a number before it goes into the form.
 */
function InstallmentsField({ form }: FieldsProps) {
  return (
    <SelectField
      label="Parcelas máximas"
      value={form.values.maxInstallments}
      onChange={({ target }) => form.set({ maxInstallments: Number(target.value) })}
    >
      {Array.from({ length: 24 }, (_, index) => index + 1).map((count) => (
        <option key={count} value={count}>
          {count === 1 ? '1x (só à vista)' : `até ${count}x`}
        </option>
      ))}
    </SelectField>
  );
}

/**
 * The number field and the chips edit the same value. A typed 14 therefore also selects the chip
 * for 14 days, and a click on a chip changes the number in the field.
 */
function DaysField({ form }: FieldsProps) {
  const { daysToReceive } = form.values;
  return (
    <div className="grid grid-cols-1 gap-2.5">
      <DecimalField
        label="Dias para receber"
        hint="Quando o dinheiro cai na sua conta (entra na previsão das finanças)."
        {...form.value('daysToReceive')}
        decimals={0}
        max={120}
        suffix="dias"
      />
      <div className="flex flex-wrap gap-2">
        {usualDays.map((days) => (
          <Chip
            key={days}
            selected={days === daysToReceive}
            onClick={() => form.set({ daysToReceive: days })}
          >
            {days === 0 ? 'Na hora' : countLabel(days, 'dia', 'dias')}
          </Chip>
        ))}
      </div>
    </div>
  );
}

/**
 * Rendered only once the accounts are there. The form stores "no account" as null, which a select
 * can't hold, so null becomes an empty string for the select and the empty string becomes null
 * again on change.
 */
function AccountField({ form, accounts }: FieldsProps & { accounts: FinanceAccount[] }) {
  const { accountId, type } = form.values;
  const isCash = type === 'cash';
  // False also when no account is chosen, hence the extra null check at the last option. That
  // option keeps an id that isn't in the list visible; without it the select would have no entry
  // for its current value.
  const isOpen = accounts.some(({ id }) => id === accountId);
  // Cash payments without a chosen account go to the default account.
  const accountOf = (chosen: string | null) =>
    accounts.find(({ id }) => id === chosen) ??
    accounts.find(({ isDefault }) => isCash && isDefault);
  // Account that receives the money under the saved choice. Both lookups return objects from the
  // same array, so comparing them with `!==` is enough. Example: a cash method saved without an
  // account resolves to default account A. Choosing A explicitly changes nothing and gives no
  // warning, while choosing B does. A card method saved without an account has no `before`, so the
  // ordinary hint stays.
  const before = accountOf(form.saved.accountId);
  return (
    <SelectField
      label="Conta onde o dinheiro cai"
      hint={
        // Past sales move to the newly chosen account. They don't move if the previous account is archived: `before` is
        // then undefined.
        before && before !== accountOf(accountId)
          ? `As vendas já feitas também mudam de conta.${isCash ? '' : ' Trocou de banco ou maquininha? Adicione outra forma e desative esta.'}`
          : 'As vendas com esta forma de pagamento entram nesta conta de Finanças.'
      }
      value={accountId ?? ''}
      onChange={({ target }) => form.set({ accountId: target.value || null })}
    >
      <option value="">Sem conta definida</option>
      {accounts.map(({ id, name, typeLabel }) => (
        <option key={id} value={id}>
          {name} ({typeLabel})
        </option>
      ))}
      {accountId !== null && !isOpen && <option value={accountId}>Conta arquivada</option>}
    </SelectField>
  );
}

/**
 * Follows the values being typed, so the user sees the effect of a fee before applying it.
 */
function FeeExample({ method }: { method: PaymentMethod }) {
  const { feePercent, feeFixedCents, daysToReceive } = method;
  // With a fee of 3% and 50 fixed cents, this is 300 + 50 = 350 cents, which leaves 9650 of the
  // 10000.
  const feeCents = percentOf(exampleCents, feePercent) + feeFixedCents;
  // Without a fee the example would only repeat the sale amount, so it is left out.
  if (feeCents === 0) return null;

  // A fixed fee can exceed the example sale: 12000 cents would give -2000, which is shown as zero.
  const receivedCents = Math.max(exampleCents - feeCents, 0);
  const when = daysToReceive === 0 ? 'na hora' : `em ${countLabel(daysToReceive, 'dia', 'dias')}`;
  return (
    <Notice>
      Numa venda de {formatMoney(exampleCents)} você recebe{' '}
      <b className="whitespace-nowrap">{formatMoney(receivedCents)}</b> {when} (taxa de{' '}
      <span className="whitespace-nowrap">{formatMoney(feeCents)}</span>).
    </Notice>
  );
}
