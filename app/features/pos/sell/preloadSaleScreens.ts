import { lateSheets } from '@torvi/ui';
import { loadScreen } from '#core/navigation/screen.tsx';
import { paymentRoute, successRoute } from '../saleRoutes.ts';

/* Sheets that open only when the user presses a button. Loaded separately, so that the selling screen starts faster. */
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

/** Loads the sheets above and the payment screens in advance. If this fails, they are loaded when they are needed. */
export function preloadSaleScreens() {
  const parts = [SellSheets, CounterSheets, PosVariantPicker, LineEditSheet];
  Promise.all(parts.map((part) => part.load())).catch(() => {});
  loadScreen(paymentRoute);
  loadScreen(successRoute);
}
