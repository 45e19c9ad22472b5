import {
  type AccountEntryReply,
  type AdjustmentDirection,
  type Customer,
  type CustomerLedgerEntryType,
  firstName,
  formatMoney,
  maxRemarkLength,
  whatsappLink,
} from '@torvi/contracts';
import {
  Chip,
  cx,
  FormSheet,
  MoneyField,
  Notice,
  SegmentedControl,
  TextareaField,
  toast,
  useDebouncedValue,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { openLink } from '#core/browser/openLink.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePixQr } from '#features/orders/api/pix.ts';
import { PaymentMethodFields } from '#features/orders/shared/paying/PaymentMethodFields.tsx';
import { PaymentMethodPicker } from '#features/orders/shared/paying/PaymentMethodPicker.tsx';
import { usePaymentChoice } from '#features/orders/shared/paying/usePaymentChoice.ts';
import { PixQrCode } from '#features/orders/shared/pix/PixQrCode.tsx';
import { useAddAccountEntry } from '../api/account.ts';
import { balanceMessage, paymentReceiptMessage } from '../shared/customerMessages.ts';
import { debtOf, halfOf, previewEntry } from './entryRules.ts';

interface AccountEntrySheetProps {
  customer: Customer;
  kind: CustomerLedgerEntryType;
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

const texts = {
  payment: {
    title: 'Receber pagamento',
    amount: 'Valor recebido',
    placeholder: 'Ex.: pagou metade, o resto no dia 10',
    notes: [],
  },
  charge: {
    title: 'Lançar dívida (fiado)',
    amount: 'Valor',
    placeholder: 'Ex.: 2 blusas e 1 legging',
    notes: ['Saldo anterior da caderneta', 'Compra na loja', 'Encomenda'],
  },
  adjustment: {
    title: 'Ajustar saldo',
    amount: 'Valor',
    placeholder: 'Ex.: valor anotado errado',
    notes: ['Correção de lançamento', 'Desconto combinado', 'Vale-troca'],
  },
} as const;

/** Books a payment, a purchase on credit (*fiado*) or a correction in a customer's account. */
export function AccountEntrySheet({ customer, kind, open, onOpenChange }: AccountEntrySheetProps) {
  const { name, balanceCents, creditLimitCents } = customer;
  const { company } = useMe();
  const money = useMoney();
  const isDesktop = useIsDesktop();
  const debt = debtOf(customer);
  const isPayment = kind === 'payment';
  const isFirstPayment = isPayment && customer.ordersCount === 0;
  const [direction, setDirection] = useState<AdjustmentDirection>('credit');
  const [note, setNote] = useState('');
  const choice = usePaymentChoice(customer, isPayment ? debtOf : () => 0);
  const { method, amountCents, setAmountCents, picker, fields, missing } = choice;
  const add = useAddAccountEntry(choice.recordAtInput, tellOutcome);

  const { title, amount, placeholder, notes } = texts[kind];
  const { balanceAfterCents, availableCents, isBlocked, isOverLimit } = previewEntry(customer, {
    kind,
    amountCents,
    direction,
  });
  const isPayable = !isPayment || !missing;

  function send() {
    const paidBy = isPayment ? method : undefined;
    add.mutate(
      {
        type: kind,
        amountCents,
        ...(kind === 'adjustment' && { direction }),
        paymentMethod: paidBy?.type ?? null,
        methodId: paidBy?.id ?? null,
        note: note.trim() || null,
      },
      { onSuccess: () => onOpenChange(false), onError: choice.noteFailure },
    );
  }

  function tellOutcome({ customer: { balanceCents: balance, phone } }: AccountEntryReply) {
    const typed = formatMoney(amountCents);
    const done = {
      payment: `Recebimento de ${typed} registrado!`,
      charge: `Dívida de ${typed} anotada.`,
      adjustment: 'Ajuste lançado.',
    };
    toast.success(done[kind], {
      description: balanceText(balance),
      action:
        isPayment && phone
          ? {
              label: 'Avisar no WhatsApp',
              onClick: () => {
                const status = balanceMessage(balance, formatMoney);
                const text = paymentReceiptMessage(name, company.name, typed, status);
                openLink(whatsappLink(phone, text));
              },
            }
          : undefined,
    });
  }

  return (
    <FormSheet
      isSteady={isPayment}
      open={open}
      onOpenChange={onOpenChange}
      title={title}
      description={
        {
          payment: `${name} · ${debt > 0 ? `deve ${money(debt)}` : 'sem dívida em aberto'}`,
          charge:
            'Anote uma compra fiado feita fora do app ou passe a limpo o saldo da caderneta: só o que falta pagar hoje.',
          adjustment:
            'Corrija o saldo quando algo foi anotado errado. Só o saldo muda. Para corrigir também o caixa e o estoque, estorne o pagamento ou cancele a venda.',
        }[kind]
      }
      submitLabel={
        {
          payment: missing || `Confirmar recebimento de ${formatMoney(amountCents)}`,
          charge: `Lançar dívida de ${formatMoney(amountCents)}`,
          adjustment: 'Lançar ajuste',
        }[kind]
      }
      canSubmit={amountCents > 0 && isPayable && !isBlocked && !isOverLimit}
      isSending={add.isPending}
      onSubmit={send}
    >
      {isBlocked && (
        <Notice tone="warning">
          {firstName(name)} não pode comprar fiado. Edite o cadastro e ative “Pode comprar fiado”
          para anotar dívidas.
        </Notice>
      )}
      {kind === 'adjustment' && (
        <SegmentedControl
          aria-label="O que o ajuste faz"
          value={direction}
          onChange={setDirection}
          options={[
            { value: 'credit', label: 'Diminuir dívida' },
            { value: 'debit', label: 'Aumentar dívida' },
          ]}
        />
      )}
      <div className="grid grid-cols-1 gap-2.5">
        <MoneyField
          label={amount}
          hint={
            (isFirstPayment &&
              'Só o que entra agora. O que já estava pago na caderneta, desconte em “Ajuste”.') ||
            (kind === 'charge' &&
              creditLimitCents !== null &&
              `Limite: ${money(creditLimitCents)} · disponível: ${money(availableCents ?? 0)}`)
          }
          error={
            isOverLimit && `Passa do limite de fiado. Disponível: ${money(availableCents ?? 0)}.`
          }
          inputSize="xl"
          autoFocus={isDesktop || !isPayment}
          value={amountCents}
          onChange={setAmountCents}
        />
        {isPayment && debt > 0 && (
          <div className="flex gap-2">
            <Chip selected={amountCents === debt} onClick={() => setAmountCents(debt)}>
              Tudo ({money(debt)})
            </Chip>
            <Chip
              selected={amountCents === halfOf(debt)}
              onClick={() => setAmountCents(halfOf(debt))}
            >
              Metade
            </Chip>
          </div>
        )}
      </div>
      {isPayment && (
        <section className="grid grid-cols-1 gap-3">
          <h3 className="font-semibold">Como pagou?</h3>
          <PaymentMethodPicker
            {...picker}
            // Buying on credit (*fiado*) is left out: a debt can't be paid with another debt.
            methods={picker.methods.filter(({ type }) => type !== 'store_credit')}
          />
          {/* The notice is below the payment methods, so that they don't move when it appears. */}
          {method?.type === 'cash' && debt > 0 && amountCents > debt && (
            <Notice tone="warning" role="alert">
              {money(amountCents - debt)} a mais que a dívida viram crédito. Deu troco? Toque em
              “Tudo”.
            </Notice>
          )}
          <PaymentMethodFields {...fields} />
          {method?.type === 'pix' && <PixCode amountCents={amountCents} />}
        </section>
      )}
      <div className="grid grid-cols-1 gap-2.5">
        <TextareaField
          label="Observação (opcional)"
          rows={2}
          maxLength={maxRemarkLength}
          placeholder={placeholder}
          value={note}
          onChange={(event) => setNote(event.target.value)}
        />
        {notes.length > 0 && (
          <div className="flex flex-wrap gap-2">
            {notes.map((quick) => (
              <Chip key={quick} selected={quick === note} onClick={() => setNote(quick)}>
                {quick}
              </Chip>
            ))}
          </div>
        )}
      </div>
      <dl className="grid grid-cols-2 divide-x divide-line rounded-2xl border border-line">
        <BalanceCell label="Saldo atual" cents={balanceCents} />
        <BalanceCell label="Depois" cents={amountCents > 0 ? balanceAfterCents : undefined} />
      </dl>
    </FormSheet>
  );
}

function balanceText(balanceCents: number): string {
  if (balanceCents < 0) return `Saldo: deve ${formatMoney(-balanceCents)}`;
  return balanceCents > 0 ? `Saldo: crédito de ${formatMoney(balanceCents)}` : 'Conta zerada! ✅';
}

function BalanceCell({ label, cents }: { label: string; cents: number | undefined }) {
  const money = useMoney();
  return (
    <div className="px-3.5 py-2.5">
      <dt className="text-caption text-ink-3">{label}</dt>
      {cents === undefined ? (
        <dd className="text-ink-3">Informe o valor</dd>
      ) : (
        <dd
          className={cx(
            'font-figures text-figure-md font-semibold tabular-nums',
            cents < 0 && 'text-danger',
            cents > 0 && 'text-success',
          )}
        >
          {cents === 0 ? 'Zerado' : `${cents < 0 ? 'Deve' : 'Crédito'} ${money(Math.abs(cents))}`}
        </dd>
      )}
    </div>
  );
}

function PixCode({ amountCents }: { amountCents: number }) {
  const asked = useDebouncedValue(amountCents, 400);
  const pix = usePixQr(asked, true);
  return (
    <PixQrCode
      payload={pix.data?.payload}
      amountCents={pix.data?.amountCents ?? asked}
      loading={pix.isLoading || asked !== amountCents}
      error={pix.error}
      onRetry={pix.refetch}
    />
  );
}
