import {
  type AccountSource,
  type FinanceEntry,
  joined,
  type PaymentMethodType,
} from '@torvi/contracts';
import { cx, Field, FormSheet, Notice, remountOnOpen, toast } from '@torvi/ui';
import { useState } from 'react';
import { isConflict } from '#core/api/errors.ts';
import { isChangedMeanwhile } from '#core/api/seenValues.ts';
import { useSeenValues } from '#core/api/useSeenValues.ts';
import { useMoney } from '#core/money/useMoney.ts';
import { LoadError } from '#core/page/LoadError.tsx';
import { useToday } from '#core/session/useToday.ts';
import Lock from '~icons/ph/lock-fill';
import WarningCircle from '~icons/ph/warning-circle-fill';
import { useAccountList } from '../api/accounts.ts';
import { useEntry, useEntryMutations } from '../api/entries.ts';
import { AccountSelect } from './AccountSelect.tsx';
import { accountSourceHints } from './accountSourceHints.ts';
import { dueLabel } from './entryTexts.ts';
import { PaidDayField } from './PaidDayField.tsx';
import { PaymentMethodField } from './PaymentMethodField.tsx';
import { useAccountResolver } from './useAccountResolver.ts';

interface PayEntrySheetProps {
  /** Null: the sheet is closed. */
  entry: FinanceEntry | null;
  onClose: () => void;
  onPaid?: ((paid: FinanceEntry) => void) | undefined;
}

export function PayEntrySheet(props: PayEntrySheetProps) {
  return <PaymentSheet {...props} open={props.entry !== null} />;
}

const PaymentSheet = remountOnOpen(
  ({ entry, ...sheet }: PayEntrySheetProps & { open: boolean }) =>
    entry && <PaymentForm {...sheet} entry={entry} />,
);

interface PaymentFormProps extends PayEntrySheetProps {
  open: boolean;
  entry: FinanceEntry;
}

function PaymentForm({ open, entry: listed, onClose, onPaid }: PaymentFormProps) {
  // The list may still be loading the latest change.
  const { data: entry = listed, isFetchedAfterMount } = useEntry(listed.id);
  const isIncome = entry.type === 'income';
  const today = useToday();
  const [paidAt, setPaidAt] = useState(today);
  const [pickedMethod, setMethod] = useState<PaymentMethodType | null>();
  const method = pickedMethod === undefined ? entry.paymentMethod : pickedMethod;
  const account = useAccountToPay(entry, method);
  const { pay, unpay } = useEntryMutations();
  const choice = [paidAt, pickedMethod, account.isPicked && account.id];
  const hasChosen = paidAt !== today || pickedMethod !== undefined || account.isPicked;
  // The loaded amount counts as seen, even without any input.
  const entryAtInput = useSeenValues(entry, isFetchedAfterMount || hasChosen ? choice : null);

  function finish(paid: FinanceEntry) {
    toast.success(isIncome ? 'Recebimento registrado' : 'Pagamento registrado', {
      description: joined(' · ', [paid.description, paid.accountName]),
      action: {
        label: 'Desfazer',
        // The user can press this button after the sheet has closed. Callbacks of `mutate` wouldn't run then, but the
        // promise of `mutateAsync` still resolves.
        onClick: () =>
          void unpay.mutateAsync(paid.id).then(
            () => toast('Baixa desfeita'),
            () => {},
          ),
      },
    });
    onClose();
    onPaid?.(paid);
  }

  return (
    <FormSheet
      size="sm"
      open={open}
      onOpenChange={onClose}
      title={isIncome ? 'Registrar recebimento' : 'Registrar pagamento'}
      cancelLabel="Cancelar"
      submitLabel={isIncome ? 'Confirmar recebimento' : 'Confirmar pagamento'}
      canSubmit={account.isReady && !entry.lockedReason && paidAt <= today}
      isSending={pay.isPending}
      onSubmit={() =>
        pay.mutate(
          { entry: entryAtInput, paidAt, paymentMethod: method, accountId: account.id || null },
          {
            onSuccess: finish,
            // If only the amount has changed, the user can still pay the bill.
            onError: (failure) => isConflict(failure) && !isChangedMeanwhile(failure) && onClose(),
          },
        )
      }
    >
      <DueCard entry={entry} today={today} />
      {entry.lockedReason && (
        <Notice tone="warning" icon={<Lock />}>
          {entry.lockedReason}
        </Notice>
      )}
      <div className="grid grid-cols-2 items-start gap-3">
        <PaidDayField
          label={isIncome ? 'Recebido em' : 'Pago em'}
          value={paidAt}
          onChange={setPaidAt}
          today={today}
        />
        <PaymentMethodField
          value={method}
          onChange={(chosen) => {
            setMethod(chosen);
            account.follow(chosen);
          }}
        />
      </div>
      {account.list.isLoadingError ? (
        <LoadError flush error={account.list.error} onRetry={account.list.refetch} />
      ) : (
        <Field label={isIncome ? 'Entrou na conta' : 'Saiu da conta'} hint={account.hint}>
          {(control) => (
            <AccountSelect
              {...control}
              accounts={account.list.data?.accounts ?? []}
              emptyLabel={account.isReady ? 'Conta padrão' : 'Carregando…'}
              value={account.id}
              onChange={({ target }) => account.pick(target.value)}
            />
          )}
        </Field>
      )}
    </FormSheet>
  );
}

interface ChosenAccount {
  /** Empty: no account. */
  id: string;
  /** Reason for suggesting this account. Null: the user selected it, or there is no suggestion. */
  source: AccountSource | null;
  /** Account and payment method of the entry for which this account was suggested. */
  basis: string;
}

/**
 * Suggests an account once the list of accounts has loaded. When the list reloads later, the selection stays. If the
 * entry has changed meanwhile, it gets a new suggestion, unless the user has selected an account.
 */
function useAccountToPay(
  { accountId, paymentMethod }: FinanceEntry,
  method: PaymentMethodType | null,
) {
  const basis = `${accountId} ${paymentMethod}`;
  const list = useAccountList();
  const resolve = useAccountResolver();
  const [chosen, setChosen] = useState<ChosenAccount | null>(null);
  const { id, source } = chosen ?? { id: accountId ?? '', source: null };
  const isPicked = chosen !== null && id !== '' && source === null;
  if (list.data && chosen?.basis !== basis && !isPicked) {
    setChosen({ ...(resolve({ accountId, method }) ?? { id: '', source: null }), basis });
  }
  const isReady = chosen !== null;

  return {
    id,
    list,
    /**
     * False until the accounts have loaded. Payments wait until then, because the server uses the default account if
     * none is selected.
     */
    isReady,
    isPicked,
    hint: id
      ? source && accountSourceHints[source]
      : isReady && 'Sem conta escolhida, vale a conta padrão.',
    pick: (picked: string) => setChosen({ id: picked, source: null, basis }),
    /** Selects the account of a newly chosen payment method, unless the entry has an account of its own. */
    follow(other: PaymentMethodType | null) {
      const found = source !== 'entry' && resolve({ method: other });
      if (found) setChosen({ ...found, basis });
    },
  };
}

function DueCard({ entry, today }: { entry: FinanceEntry; today: string }) {
  const money = useMoney();
  const isLate = entry.dueDate < today;
  return (
    <div
      data-theme="dark"
      className="grid justify-items-start gap-0.5 rounded-2xl bg-dark-in-card px-4 py-4 text-ink"
    >
      <p className="font-medium wrap-anywhere">{entry.description}</p>
      <p className="font-figures text-figure-hero font-semibold tabular-nums max-sm:text-figure-xl">
        {money(entry.amountCents)}
      </p>
      <p
        className={cx(
          'flex items-center gap-1.5 text-label font-semibold',
          isLate ? 'text-danger' : 'text-ink-2',
        )}
      >
        {isLate && <WarningCircle aria-hidden="true" className="size-4" />}
        {dueLabel(entry.dueDate, today)}
      </p>
    </div>
  );
}
