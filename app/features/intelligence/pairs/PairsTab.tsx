export function PairsTab() {
  return null;
}
