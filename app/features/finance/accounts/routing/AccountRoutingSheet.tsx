/*
 * Lets the user tick the payment methods and providers whose money one account receives, then
 * saves them as a single request for that account. State holds just the boxes the user has
 * changed, while an untouched box follows the stored assignment. On submit, the list of methods is
 * built again from the stored settings and accounts, and the same `isTicked` test that draws the
 * boxes picks what to send.
 */
import type { FinanceAccount } from '@torvi/contracts';
import { Checkbox, FormSheet, ListSkeleton, Notice, toast } from '@torvi/ui';
import { useState } from 'react';
import { ReadRecord } from '#core/page/ReadRecord.tsx';
import { useAccountMutations } from '../../api/accounts.ts';
import { OpeningDayNotice } from './OpeningDayNotice.tsx';
import {
  currentRoutableMethods,
  type RoutableMethod,
  routingHint,
  routingRequest,
} from './routing.ts';
import { usePaymentRouting } from './usePaymentRouting.ts';

interface AccountRoutingSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  account: FinanceAccount;
}

/** Selects the payment methods whose money goes to an account. */
export function AccountRoutingSheet({ open, onOpenChange, account }: AccountRoutingSheetProps) {
  const { list, accounts, ways } = usePaymentRouting();
  const { route } = useAccountMutations();
  const [touched, setTouched] = useState<Readonly<Record<string, boolean>>>({});
  // `===` binds tighter than `??`, so the assignment counts only while the key is missing from
  // `touched`; a recorded `false` stays false. On account `a1`, a method assigned to `a2` starts
  // unticked. Once the user ticks it, the result is true, although its `accountId` is still `a2`.
  const isTicked = ({ key, accountId }: RoutableMethod) => touched[key] ?? accountId === account.id;

  function send() {
    // Applies the user's changes to the latest settings on the server, since other members may have changed the account
    // of other payment methods.
    route.mutate(
      (...stored) => [
        routingRequest(account.id, currentRoutableMethods(...stored).filter(isTicked)),
      ],
      {
        // The sheet closes on success alone, so a failed save leaves it open with the user's
        // ticks.
        onSuccess: () => {
          toast.success('Formas de pagamento salvas', {
            description: 'O que já foi vendido também passa para esta conta.',
          });
          onOpenChange(false);
        },
      },
    );
  }

  // Spreading `touched` keeps the earlier changes to other boxes. The hint gets the current tick,
  // so its text changes along with the box.
  const boxOf = (way: RoutableMethod) => (
    <Checkbox
      key={way.key}
      className="px-3.5 py-3"
      label={way.label}
      description={routingHint(way, isTicked(way), account, accounts)}
      checked={isTicked(way)}
      onCheckedChange={(ticked) => setTouched({ ...touched, [way.key]: ticked })}
    />
  );
  // Store methods have a null `provider`, online providers don't. Both filters keep the order of
  // `ways`.
  const methods = ways.filter(({ provider }) => !provider);
  const providers = ways.filter(({ provider }) => provider);
  const groupClasses = 'grid grid-cols-1 divide-y divide-line rounded-2xl border border-line';

  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      title={`O que cai em ${account.name}`}
      description="Marque as formas de pagamento cujo dinheiro entra nesta conta."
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
          <div className="grid grid-cols-1 gap-4">
            <div className={groupClasses}>{methods.map(boxOf)}</div>
            {providers.length > 0 && (
              <section className="grid grid-cols-1 gap-2">
                <h3 className="text-label font-semibold">Pagamentos pelo site</h3>
                <div className={groupClasses}>{providers.map(boxOf)}</div>
              </section>
            )}
          </div>
        )}
      </ReadRecord>
      <OpeningDayNotice
        accounts={
          ways.some((way) => isTicked(way) && way.accountId !== account.id) ? [account] : []
        }
      />
      <Notice>
        Dinheiro sem conta escolhida vai para a conta padrão. Pix, cartão e outras formas sem conta
        ficam em "Não atribuído".
      </Notice>
    </FormSheet>
  );
}
