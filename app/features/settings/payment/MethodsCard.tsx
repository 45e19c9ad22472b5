/*
 * Shows the payment methods as rows and owns the sheet in which one of them is edited or added.
 * Which method is open is the only state here; the methods themselves live in the `list` passed
 * in. A row's switch changes that list at once, whereas edits in the sheet reach it only when
 * applied. Removing is offered for methods that are neither new nor built in, and the sheet closes
 * afterwards only if `list.remove` returns a truthy result.
 */
import type { PaymentMethod } from '@torvi/contracts';
import { Button } from '@torvi/ui';
import { useState } from 'react';
import { withUpserted } from '#core/form/mergeThreeWay.ts';
import { usePermission } from '#core/session/usePermission.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { useFinanceAccounts } from '#features/finance/api/accounts.ts';
import CreditCard from '~icons/ph/credit-card-fill';
import Plus from '~icons/ph/plus';
import { MethodRow } from './MethodRow.tsx';
import type { MethodList } from './methodList.ts';
import { blankMethod, isBuiltIn } from './methods.ts';
import { PaymentMethodSheet } from './PaymentMethodSheet.tsx';

/**
 * Placeholder while the account names load. About as long as most names, so that the height of the rows doesn't change
 * afterwards.
 */
const nameToCome = '...'.padEnd(30, '\u00A0');

/** Lists the store's payment methods, except for fiado, which has a card of its own. */
export function MethodsCard({ list, canEdit }: { list: MethodList; canEdit: boolean }) {
  const accounts = useFinanceAccounts();
  // Tells apart the two reasons why `accounts` can be empty-handed: still loading, or not visible
  // to this user.
  const seesAccounts = usePermission('finance.view');
  // Null means that the sheet is closed, `blankMethod` that a method is being added, and any other
  // value that this method is being edited.
  const [opened, setOpened] = useState<PaymentMethod | null>(null);
  const close = () => setOpened(null);
  const accountNameOf = ({ accountId }: PaymentMethod) => {
    // The placeholder appears only if a name can still arrive: the method has an account and the
    // user may see accounts. Otherwise the row shows no name from the start.
    if (!accounts) return accountId && seesAccounts ? nameToCome : undefined;
    // An id that isn't among the loaded accounts gives undefined, the same as no account.
    return accounts.find(({ id }) => id === accountId)?.name;
  };

  return (
    <SettingsCard
      icon={<CreditCard />}
      title="Formas de pagamento"
      description="Ative o que você aceita. Toque numa forma para ajustar taxas e prazo."
      flush
    >
      {list.methods
        .filter(({ type }) => type !== 'store_credit')
        .map((method) => (
          <MethodRow
            key={method.id}
            method={method}
            accountName={accountNameOf(method)}
            onOpen={() => setOpened(method)}
            onSwitch={(enabled) => list.enable(method, enabled)}
          />
        ))}
      {canEdit && (
        <div className="grid justify-items-start gap-2 px-4 py-3.5 sm:px-5">
          <Button
            variant="soft"
            size="sm"
            leftIcon={<Plus />}
            onClick={() => setOpened(blankMethod)}
          >
            Adicionar forma de pagamento
          </Button>
          <p className="text-caption text-ink-3">
            Ex.: “Maquininha Stone” com a taxa dela, separada da sua outra maquininha.
          </p>
        </div>
      )}
      <PaymentMethodSheet
        open={opened !== null}
        method={opened ?? blankMethod}
        canEdit={canEdit}
        accounts={accounts}
        onClose={close}
        onApply={(edited) => {
          // Passes the method as it was when the sheet opened along with the edited one. This must
          // come from `opened`, so it is read before `close` resets it.
          if (opened) list.set(withUpserted(list.methods, edited, opened));
          close();
        }}
        onRemove={
          opened && opened.id !== '' && !isBuiltIn(opened)
            ? () => list.remove(opened) && close()
            : undefined
        }
      />
    </SettingsCard>
  );
}
