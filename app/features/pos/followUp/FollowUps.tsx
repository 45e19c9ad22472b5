import { late } from '@torvi/ui';
import { useFollowUpStore } from './useFollowUpStore.ts';

const FollowUpRows = late(async () => (await import('./FollowUpRows.tsx')).FollowUpRows);

/** What is left to do in orders. Mostly that is nothing, which needs no code. */
export function FollowUps() {
  const isAny = useFollowUpStore(({ followUps }) => followUps.length > 0);
  return isAny && <FollowUpRows />;
}
