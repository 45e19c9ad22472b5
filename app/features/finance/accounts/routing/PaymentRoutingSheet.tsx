/*
 * Shows one account selector per payment method or provider and saves the changed assignments
 * together. The user's choices lie as a layer over the stored assignments, and the merged result
 * drives the selectors, the opening date warning and the check for changes. On submit, the same
 * layer is put over the stored settings that the mutation supplies, and `planRouting` turns the
 * result into requests.
 */
import { FormSheet, ListSkeleton, Select, toast } from '@torvi/ui';
import { useId, useState } from 'react';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useAccountMutations } from '../../api/accounts.ts';
import { OpeningDayNotice } from './OpeningDayNotice.tsx';
import {
  currentRoutableMethods,
  planRouting,
  type RoutableMethod,
  type RoutingChoices,
} from './routing.ts';
import { usePaymentRouting } from './usePaymentRouting.ts';

interface PaymentRoutingSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
}

/** Selects the account of every payment method in one list. */
export function PaymentRoutingSheet({ open, onOpenChange }: PaymentRoutingSheetProps) {
  // `accounts` includes archived ones, because a method may still be assigned to one. Each
  // selector offers an archived account only while it is the current choice there.
  const { list, accounts, ways } = usePaymentRouting();
  const { route } = useAccountMutations();
  const [touched, setTouched] = useState<RoutingChoices>({});
  // The order of the spreads matters: `touched` comes last, so the user's choice replaces the
  // stored account. A null account becomes '', the value of the option for no account.
  const choicesOn = (known: readonly RoutableMethod[]): RoutingChoices => ({
    ...Object.fromEntries(known.map(({ key, accountId }) => [key, accountId ?? ''])),
    ...touched,
  });
  const choices = choicesOn(ways);
  // Accounts that would receive a further method, used for the opening date warning. An unassigned
  // method left alone also passes the filter, since '' differs from null, but '' matches no
  // account in the list.
  const gaining = ways
    .filter(({ key, accountId }) => choices[key] !== accountId)
    .map(({ key }) => choices[key]);
  const name = useId();
  // Named in the empty option of cash methods, whose money goes to the default account when none
  // is chosen. Undefined until the accounts are loaded, and then the option shows the general
  // text.
  const standard = accounts.find(({ isDefault }) => isDefault);

  function send() {
    // Compares values, not touched keys: switching a method to another account and back leaves
    // nothing to save, so the sheet closes without a request.
    if (planRouting(ways, choices).length === 0) return onOpenChange(false);
    // Recalculates the choices for the methods it is given, so that untouched ones keep their
    // stored account. If Pix moves from account A to B, which already has card, the plan has two
    // requests: A without Pix, and B with both Pix and card.
    const planOn = (known: readonly RoutableMethod[]) => planRouting(known, choicesOn(known));
    route.mutate((...stored) => planOn(currentRoutableMethods(...stored)), {
      onSuccess: () => {
        toast.success('Contas das formas de pagamento salvas', {
          description: 'Os saldos já foram recalculados, inclusive do que foi vendido antes.',
        });
        onOpenChange(false);
      },
    });
  }

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title="Onde cai cada forma de pagamento"
      description="Escolha a conta de cada forma. O que já foi vendido também vai para a conta escolhida."
      cancelLabel="Cancelar"
      submitLabel="Salvar"
      canSubmit={list.data !== undefined}
      isSending={route.isPending}
      onSubmit={send}
    >
      <ReadRecord
        flush
        read={list}
        title="Não foi possível carregar as contas"
        skeleton={<ListSkeleton rows={ways.length} avatar={false} />}
      >
        {() => (
          <ul className="grid grid-cols-1 gap-2.5">
            {ways.map(({ key, label, isCash, provider }) => (
              <li
                key={key}
                className="grid grid-cols-1 items-center gap-x-3 gap-y-1 sm:grid-cols-[minmax(0,1fr)_minmax(0,1.2fr)]"
              >
                <label htmlFor={`${name}-${key}`} className="text-label font-medium">
                  {label}
                  {provider && <span className="font-normal text-ink-3"> (pelo site)</span>}
                  {!isCash && !provider && !choices[key] && (
                    <span className="block text-caption text-warning">Sem conta</span>
                  )}
                </label>
                <Select
                  id={`${name}-${key}`}
                  aria-label={`Conta de ${label}`}
                  value={choices[key]}
                  onChange={({ target }) => setTouched({ ...touched, [key]: target.value })}
                >
                  <option value="">
                    {isCash && standard ? `Conta padrão (${standard.name})` : 'Não atribuído'}
                  </option>
                  {accounts
                    .filter(({ id, isActive }) => isActive || id === choices[key])
                    .map((account) => (
                      <option key={account.id} value={account.id}>
                        {account.isActive ? account.name : `${account.name} (arquivada)`}
                      </option>
                    ))}
                </Select>
              </li>
            ))}
          </ul>
        )}
      </ReadRecord>
      <OpeningDayNotice accounts={accounts.filter(({ id }) => gaining.includes(id))} />
      <p className="text-caption text-ink-3">
        Dinheiro em espécie sem conta vai para a conta padrão. Vendas em fiado entram quando a
        cliente paga, pela forma usada no pagamento.
      </p>
    </FormSheet>
  );
}
