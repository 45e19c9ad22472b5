import type { FinanceAccount } from '@torvi/contracts';
import { lateSheet } from '@torvi/ui';
import { useState } from 'react';

const AccountFormSheet = lateSheet(
  async () => (await import('./form/AccountFormSheet.tsx')).AccountFormSheet,
);
const AccountRoutingSheet = lateSheet(
  async () => (await import('./routing/AccountRoutingSheet.tsx')).AccountRoutingSheet,
);

/** Closed, a sheet keeps its account for as long as it can be seen. */
interface SheetState {
  open: boolean;
  account?: FinanceAccount;
}

/** The sheets of one account, for every screen that shows it. `drawn` goes anywhere on that screen. */
export function useAccountSheets() {
  const [form, setForm] = useState<SheetState>({ open: false });
  const [routing, setRouting] = useState<SheetState>({ open: false });
  return {
    add: () => setForm({ open: true }),
    edit: (account: FinanceAccount) => setForm({ open: true, account }),
    route: (account: FinanceAccount) => setRouting({ open: true, account }),
    drawn: (
      <>
        <AccountFormSheet {...form} onOpenChange={(open) => setForm({ ...form, open })} />
        {routing.account && (
          <AccountRoutingSheet
            {...routing}
            account={routing.account}
            onOpenChange={(open) => setRouting({ ...routing, open })}
          />
        )}
      </>
    ),
  };
}
