export function RankingTab() {
  return null;
}
