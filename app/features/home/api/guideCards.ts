import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import type { Company } from '@torvi/contracts';
import { api } from '#core/api/client.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import { applyCompany, meQuery } from '#core/session/sessionCache.ts';

type Onboarding = Company['onboarding'];

/** `setup` is the card with a new store's first steps; `fiado` explains selling on credit. */
type GuideCard = 'setup' | 'fiado';

/** Tells whether a guide card was dismissed, and returns a function that dismisses it for all members of the store. */
export function useGuideCard(card: GuideCard) {
  const client = useQueryClient();
  const { dismissedCards } = useMe().company.onboarding;
  const { mutate } = useMutation({
    mutationFn: () => api.patch<Onboarding>('/company/onboarding', { dismissCard: card }),
    // Hides the card before the server responds.
    onMutate: () => changeOnboarding(client, (known) => withCards(known, [card])),
    // Cards that were dismissed while this request was running stay dismissed.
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
