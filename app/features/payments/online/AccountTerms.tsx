import {
  type OnlinePaymentMethod,
  onlineMethodLabels,
  onlineMethods,
  type PaymentGateway,
} from '@torvi/contracts';
import { Field, SelectField, Spinner, toast } from '@torvi/ui';
import { type GatewayTerms, useChangeGateway, useIsGatewayBusy } from '../api/gateways.ts';
import { MethodChips } from '../shared/MethodChips.tsx';
import { MinutesSelect } from './MinutesSelect.tsx';

const pixMinutes = [30, 60, 120, 360, 720, 1_440];
const installments = Array.from({ length: 12 }, (_, index) => index + 1);

/** Edits an account's payment methods, Pix expiry and maximum installments. Each change is saved at once. */
export function AccountTerms({ account, canEdit }: { account: PaymentGateway; canEdit: boolean }) {
  const change = useChangeGateway(account);
  const isBusy = useIsGatewayBusy(account.id);
  const running: GatewayTerms = (change.isPending && change.variables) || {};
  // Shows the new values while they are being saved. If saving fails, the old values are shown again.
  const { methods, pixExpirationMinutes, maxInstallments } = { ...account, ...running };
  const rests = !canEdit || isBusy;

  const save = (changes: GatewayTerms, done: string) =>
    change.mutate(changes, { onSuccess: () => toast.success(done) });

  function toggle(method: OnlinePaymentMethod) {
    const next = onlineMethods.filter(
      (each) => account.methods.includes(each) !== (each === method),
    );
    if (next.length === 0) {
      toast.error('Deixe pelo menos uma forma ligada nesta conta.');
      return;
    }
    const state = next.includes(method) ? 'ligado' : 'desligado';
    save({ methods: next }, `${onlineMethodLabels[method]} ${state} nesta conta.`);
  }

  return (
    <div className="grid gap-4 border-line border-t pt-4 md:grid-cols-[5fr_4fr_3fr] md:gap-x-5">
      <MethodChips
        label="Formas que esta conta recebe"
        chosen={methods}
        onToggle={toggle}
        running={onlineMethods.find(
          (each) => running.methods && methods.includes(each) !== account.methods.includes(each),
        )}
        disabled={rests}
      />
      {methods.includes('pix') && (
        <Field
          label={
            <SavingLabel text="Validade do Pix" isSaving={Boolean(running.pixExpirationMinutes)} />
          }
          hint="O cliente pode gerar outro Pix enquanto o pedido estiver aberto."
        >
          {(control) => (
            <MinutesSelect
              {...control}
              disabled={rests && !running.pixExpirationMinutes}
              choices={pixMinutes}
              labels={{ 1440: '24 horas' }}
              value={pixExpirationMinutes}
              onChange={(minutes) =>
                save({ pixExpirationMinutes: minutes }, 'Validade do Pix atualizada.')
              }
            />
          )}
        </Field>
      )}
      {methods.includes('credit_card') && (
        <SelectField
          label={
            <SavingLabel text="Parcelas no cartão" isSaving={Boolean(running.maxInstallments)} />
          }
          hint="Na página segura do provedor."
          disabled={rests && !running.maxInstallments}
          value={maxInstallments}
          onChange={({ target }) =>
            save({ maxInstallments: Number(target.value) }, 'Parcelas atualizadas.')
          }
        >
          {installments.map((count) => (
            <option key={count} value={count}>
              {count === 1 ? 'Só à vista' : `Até ${count}x`}
            </option>
          ))}
        </SelectField>
      )}
    </div>
  );
}

const SavingLabel = ({ text, isSaving }: { text: string; isSaving: boolean }) => (
  <span className="flex items-center gap-1.5">
    {text}
    {isSaving && <Spinner className="size-3.5" />}
  </span>
);
