/*
 * Edits the `online` settings without any state of its own: the controls show values from the
 * props and report partial changes through `onChange`, which the parent merges into its form. The
 * accounts decide which controls can be used, which receivers can be selected and which warnings
 * show. As everything is calculated from the edited values, hints and warnings follow each change
 * before it is saved.
 */
import {
  formatMoney,
  type OnlinePaymentSettings,
  onlineMethodLabels,
  onlineMethodSlots,
  onlineMethods,
  type PaymentGateway,
  type PaymentProvider,
  percentOf,
} from '@torvi/contracts';
import { DecimalField, Field, Highlight, Notice, SelectField, SwitchRow } from '@torvi/ui';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import Globe from '~icons/ph/globe-hemisphere-west-fill';
import { MinutesSelect } from './MinutesSelect.tsx';
import { PayoutAccounts } from './PayoutAccounts.tsx';
import { isEnabledWithoutReceiver, receiversOf, receiverWarnings } from './receivers.ts';

/**
 * In minutes, from a quarter of an hour to a week (10,080 = 7 × 1,440). A saved value outside this
 * list stays selected, because `MinutesSelect` adds it to the options.
 */
const expiryMinutes = [15, 30, 60, 120, 360, 720, 1_440, 2_880, 4_320, 10_080];
/**
 * In cents: the separator marks off the cents, so this is 20,000 cents or 200.00.
 */
const exampleCents = 200_00;

interface CheckoutCardProps {
  online: OnlinePaymentSettings;
  /**
   * Receives only the changed keys, so the caller must merge them into the current settings
   * instead of replacing these.
   */
  onChange: (changes: Partial<OnlinePaymentSettings>) => void;
  accounts: readonly PaymentGateway[];
}

/** Edits the payment methods of the catalogue's checkout, and which provider receives each of them. */
export function CheckoutCard({ online, onChange, accounts }: CheckoutCardProps) {
  const { enabled, allowPayLater } = online;
  const hasActive = accounts.some(({ isActive }) => isActive);
  // Switching on needs an active account, but a store that has online payment on can still switch
  // it off after its last account was paused or disconnected. Once it is off without an active
  // account, the switch is locked.
  const canOffer = hasActive || enabled;
  return (
    <SettingsCard
      id="site"
      icon={<Globe />}
      title="Pagamento no site"
      description="Como o cliente paga no checkout do catálogo."
      flush
    >
      <SwitchRow
        title="Oferecer pagamento pelo site"
        description={
          canOffer
            ? 'No checkout aparece "Pagar agora pelo site".'
            : 'Conecte uma conta acima para ligar.'
        }
        checked={enabled}
        onCheckedChange={(isOn) => onChange({ enabled: isOn })}
        disabled={!canOffer}
      />
      {/* Also shown while online payment is switched off, so that the store can set it up first. */}
      {(accounts.length > 0 || enabled) && (
        <div className="grid grid-cols-1 gap-4 px-4 py-4 sm:px-5 [&>*+*]:border-line [&>*+*]:border-t [&>*+*]:pt-4">
          <Receivers online={online} onChange={onChange} accounts={accounts} />
          <Terms online={online} onChange={onChange} />
          <div>
            <SwitchRow
              className="-my-2.5"
              title="Aceitar também pagar na entrega ou na retirada"
              description="Desligado, todo pedido do site precisa ser pago na hora."
              checked={allowPayLater}
              onCheckedChange={(isOn) => onChange({ allowPayLater: isOn })}
            />
          </div>
          <PayoutAccounts online={online} onChange={onChange} accounts={accounts} />
        </div>
      )}
    </SettingsCard>
  );
}

function Receivers({ online, onChange, accounts }: CheckoutCardProps) {
  // These warnings only inform: the page doesn't disable saving for them, unlike for
  // `isEnabledWithoutReceiver`.
  const warnings = receiverWarnings(online, accounts);
  return (
    <div className="grid grid-cols-1 gap-3">
      <div>
        <h3 className="font-semibold">Quem recebe cada forma</h3>
        <p className="text-caption text-ink-3">
          Só aparecem as contas conectadas. Cada forma pode usar uma conta diferente.
        </p>
      </div>
      <div className="grid gap-x-3 gap-y-4 sm:grid-cols-3">
        {onlineMethods.map((method) => {
          // Each method keeps its provider in a settings field of its own, and this is the name of
          // that field, such as `pixProvider` for Pix.
          const slot = onlineMethodSlots[method];
          // Null means that the method isn't offered. In the select, the option "Não oferecer"
          // stands for null, and the change handler turns it back into null, because
          // `isEnabledWithoutReceiver` compares with exactly that. `receiversOf` also needs the
          // chosen provider, so that a selection whose account is gone still has an option to
          // show.
          const chosen = online[slot];
          return (
            <SelectField
              key={method}
              label={onlineMethodLabels[method]}
              value={chosen ?? ''}
              onChange={({ target }) =>
                onChange({ [slot]: (target.value || null) as PaymentProvider | null })
              }
            >
              <option value="">Não oferecer</option>
              {receiversOf(method, accounts, chosen).map(({ provider, label, disabled }) => (
                <option key={provider} value={provider} disabled={disabled}>
                  {label}
                </option>
              ))}
            </SelectField>
          );
        })}
      </div>
      {isEnabledWithoutReceiver(online) && (
        <Notice tone="danger" role="alert">
          Escolha quem recebe pelo menos uma forma ou desligue o pagamento pelo site.
        </Notice>
      )}
      {warnings.length > 0 && (
        <Notice tone="warning">
          {warnings.map((warning) => (
            <p key={warning}>{warning}</p>
          ))}
        </Notice>
      )}
    </div>
  );
}

function Terms({ online, onChange }: Omit<CheckoutCardProps, 'accounts'>) {
  const { pixDiscountPercent, expireUnpaidAfterMinutes } = online;
  // With a discount of 5 percent, 1,000 of the 20,000 cents are taken off and the hint shows
  // 190.00. At the maximum of 30 percent it shows 140.00. Without a discount the example is left
  // out, and the hint explains what the discount applies to.
  const pixCents = exampleCents - percentOf(exampleCents, pixDiscountPercent);
  return (
    <div className="grid gap-x-3 gap-y-4 sm:grid-cols-2">
      <DecimalField
        label="Desconto no Pix"
        hint={
          pixDiscountPercent > 0 ? (
            <>
              Pedido de {formatMoney(exampleCents)} em produtos: no Pix sai por{' '}
              <b className="whitespace-nowrap font-semibold">
                <Highlight>{formatMoney(pixCents)}</Highlight>
              </b>
              . O frete não entra.
            </>
          ) : (
            'Vale sobre os produtos, já com cupom, sem o frete.'
          )
        }
        max={30}
        decimals={1}
        value={pixDiscountPercent}
        onChange={(percent) => onChange({ pixDiscountPercent: percent })}
      />
      <Field
        label="Cancelar pedido sem pagamento depois de"
        hint="O estoque volta e o cupom é liberado. Boleto espera a compensação."
      >
        {(control) => (
          <MinutesSelect
            {...control}
            choices={expiryMinutes}
            value={expireUnpaidAfterMinutes}
            onChange={(minutes) => onChange({ expireUnpaidAfterMinutes: minutes })}
          />
        )}
      </Field>
    </div>
  );
}
