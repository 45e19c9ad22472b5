import { lateSheets } from '@torvi/ui';
import { loadScreen } from '#core/navigation/screen.tsx';
import { paymentRoute, successRoute } from '../saleRoutes.ts';

/* What the counter needs only once something was pressed. */
export const SellSheets = lateSheets(async () => (await import('./SellSheets.tsx')).SellSheets);
export const CounterSheets = lateSheets(
  async () => (await import('./CounterSheets.tsx')).CounterSheets,
);
export const PosVariantPicker = lateSheets(
  async () => (await import('../variants/PosVariantPicker.tsx')).PosVariantPicker,
);
export const LineEditSheet = lateSheets(
  async () => (await import('../lineSheets/LineEditSheet.tsx')).LineEditSheet,
);

/** Fetches it while nobody is waiting. What fails is tried again when it is needed. */
export function preloadSaleScreens() {
  const parts = [SellSheets, CounterSheets, PosVariantPicker, LineEditSheet];
  Promise.all(parts.map((part) => part.load())).catch(() => {});
  loadScreen(paymentRoute);
  loadScreen(successRoute);
}
