import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import type { Company } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { applyCompany, meQuery } from '#core/session/sessionCache.ts';

type Onboarding = Company['onboarding'];

/** The list of first steps, and how fiado works. */
type GuideCard = 'setup' | 'fiado';

/** A card that helps a new store, until somebody puts it away: for all its members, and for good. */
export function useGuideCard(card: GuideCard) {
  const client = useQueryClient();
  const { dismissedCards } = useMe().company.onboarding;
  const { mutate } = useMutation({
    mutationFn: () => api.patch<Onboarding>('/company/onboarding', { dismissCard: card }),
    // Gone at once.
    onMutate: () => changeOnboarding(client, (known) => withCards(known, [card])),
    // Another card may have been put away since this answer was written.
    onSuccess: (stored) =>
      changeOnboarding(client, (known) => withCards(stored, known.dismissedCards)),
    onError: () =>
      changeOnboarding(client, (known) => ({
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

async function changeOnboarding(client: QueryClient, change: (known: Onboarding) => Onboarding) {
  const company = client.getQueryData(meQuery.queryKey)?.company;
  if (company) await applyCompany(client, { ...company, onboarding: change(company.onboarding) });
}
