import type { FinanceAccount } from '@torvi/contracts';
import { lateSheet } from '@torvi/ui';
import { useState } from 'react';

const AccountFormSheet = lateSheet(
  async () => (await import('./form/AccountFormSheet.tsx')).AccountFormSheet,
);
const AccountRoutingSheet = lateSheet(
  async () => (await import('./routing/AccountRoutingSheet.tsx')).AccountRoutingSheet,
);

/** State of a sheet. The account is kept after closing, since the sheet still shows it while it slides out. */
interface SheetState {
  open: boolean;
  account?: FinanceAccount;
}

/** Returns functions that open the sheets for accounts. The page must render `drawn`, which contains these sheets. */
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
