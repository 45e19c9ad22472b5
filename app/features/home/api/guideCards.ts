import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import type { Company } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { applyCompany, meQuery, openStoreId } from '#core/session/sessionCache.ts';

type Onboarding = Company['onboarding'];

/** The list of first steps, and how fiado works. */
type GuideCard = 'setup' | 'fiado';

/** A card that helps a new store, until somebody puts it away: for all its members, and for good. */
export function useGuideCard(card: GuideCard) {
  const client = useQueryClient();
  const { dismissedCards } = useMe().company.onboarding;
  const { mutate } = useMutation({
    mutationFn: () => api.patch<Onboarding>('/company/onboarding', { dismissCard: card }),
    // Gone at once. The answer may find another store open, whose cards are its own.
    async onMutate() {
      const storeId = openStoreId(client);
      await changeOnboarding(client, storeId, (known) => withCards(known, [card]));
      return storeId;
    },
    // Another card may have been put away since this answer was written.
    onSuccess: (stored, _, storeId) =>
      changeOnboarding(client, storeId, (known) => withCards(stored, known.dismissedCards)),
    onError: (_error, _, storeId) =>
      changeOnboarding(client, storeId, (known) => ({
        ...known,
        dismissedCards: known.dismissedCards.filter((key) => key !== card),
      })),
    meta: { changes: ['me'] },
  });
  return { isDismissed: dismissedCards.includes(card), dismiss: () => mutate() };
}

function withCards(onboarding: Onboarding, cards: string[]): Onboarding {
  return {
    ...onboarding,
    dismissedCards: [...new Set([...onboarding.dismissedCards, ...cards])],
  };
}

async function changeOnboarding(
  client: QueryClient,
  storeId: string | undefined,
  change: (known: Onboarding) => Onboarding,
) {
  const company = client.getQueryData(meQuery.queryKey)?.company;
  if (!company || company.id !== storeId) return;
  await applyCompany(client, { ...company, onboarding: change(company.onboarding) });
}
