export function StockTab() {
  return null;
}
