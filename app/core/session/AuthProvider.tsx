import { notifyManager, type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import type { AuthAnswer, Company, Membership, SessionRecord, SignupInput } from '@torvi/contracts';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { api, authEvents } from '../api/client.ts';
import { apiUrl } from '../api/url.ts';
import { leaveWithoutAsking } from '../navigation/appHistory.ts';
import { deviceStorage, userPrefix } from '../platform/deviceStorage.ts';
import { meKey, tryClaimPage } from '../platform/pageOwner.ts';
import { forgetSavedCache } from '../query/savedCache.ts';
import { closeSession, dropAllButMe, meQuery, openSession, switchStore } from './sessionCache.ts';
import { settleSignOut, signOutOnServer, signOutOwed } from './signOutOwed.ts';
import { forgetKeptLists } from './withDeviceCache.ts';

interface AuthContext extends SessionActions {
  /** Session of the signed-in user. Null: nobody is known to be signed in. */
  me: SessionRecord | null;
  /** Whether the session is still loading, or a switch to another user or store isn't finished yet. */
  isLoading: boolean;
  /** Whether the server can't be reached, and the device has no saved session. */
  unreachable: boolean;
  /**
   * Number of sessions opened in this tab. If the number has changed while a sign-in page is open, that page has opened
   * a session.
   */
  sessionsOpened: number;
}

/** Actions that change the session. They fail when their request fails. */
interface SessionActions {
  applySession: (answer: AuthAnswer) => Promise<void>;
  /** Signs in. If the response has `mfaRequired`, no session is open yet: `verifyMfa` must follow. */
  login: (email: string, password: string) => Promise<AuthAnswer>;
  verifyMfa: (challengeToken: string, code: string) => Promise<AuthAnswer>;
  signup: (account: SignupInput) => Promise<AuthAnswer>;
  /**
   * Signs out. Resolves to false if the user stays signed in. If the server can't be reached, `mayOwe` decides whether
   * to sign out on this device anyway. The server is then told later.
   */
  logout: (mayOwe: () => Promise<boolean>) => Promise<boolean>;
  switchCompany: (companyId: string) => Promise<void>;
  refresh: () => Promise<SessionRecord | null>;
}

/**
 * Channel to the other tabs, which have the same session. The message `signedOut` ends the session there too. Any other
 * message makes them load the session again.
 */
const otherTabs = 'BroadcastChannel' in globalThis ? new BroadcastChannel('tv.session') : null;
const signedOut = 'signed out';
const tellOtherTabs = (news: typeof signedOut | null = null) => otherTabs?.postMessage(news);

const Context = createContext<AuthContext | null>(null);

export function AuthProvider({ children }: { children: ReactNode }) {
  const client = useQueryClient();
  const [sessionsOpened, setSessionsOpened] = useState(0);
  const [isSwitching, setSwitching] = useState(false);
  const [actions] = useState(() =>
    sessionActions(client, () => setSessionsOpened((count) => count + 1), setSwitching),
  );
  const { data, isPending, isError } = useQuery(meQuery);
  const me = data ?? null;

  useEffect(() => {
    const close = () => void closeSession(client);
    const follow = (message: MessageEvent) =>
      message.data === signedOut
        ? void discardSession(client)
        : void client.invalidateQueries({ queryKey: meKey });
    authEvents.addEventListener('unauthenticated', close);
    otherTabs?.addEventListener('message', follow);
    return () => {
      authEvents.removeEventListener('unauthenticated', close);
      otherTabs?.removeEventListener('message', follow);
    };
  }, [client]);

  // Deletes the saved records whenever a session ends, in every tab, because each tab may just have saved some.
  const hasEnded = data === null;
  useEffect(() => {
    if (!hasEnded) return;
    // An older version of the app has saved names of customers under `tv.palette.recentes`.
    for (const key of [...deviceStorage.keys(userPrefix), 'tv.palette.recentes'])
      deviceStorage.set(key, null);
    // Nobody is signed in, so the response is an error. It replaces the product list in the browser's cache, in which an
    // older version of the app has left costs. The response is read to its end, because the browser otherwise counts the
    // request as unfinished.
    const forgetProducts = fetch(apiUrl('/products/pos'), { cache: 'reload' }).then((response) =>
      response.text(),
    );
    Promise.all([forgetSavedCache(), forgetKeptLists(), forgetProducts]).catch(() => {});
  }, [hasEnded]);

  const context = {
    ...actions,
    me,
    isLoading: isPending || isSwitching || !tryClaimPage(me),
    unreachable: isError && me === null,
    sessionsOpened,
  };
  return <Context value={context}>{children}</Context>;
}

export function useAuth(): AuthContext {
  const context = useContext(Context);
  if (!context) throw new Error('useAuth precisa do <AuthProvider>');
  return context;
}

/**
 * Returns the session together with its store and membership. Throws if nobody is signed in or the session has no
 * store.
 */
export function useMe(): SessionRecord & { company: Company; membership: Membership } {
  const { me } = useAuth();
  if (!me?.company || !me.membership) throw new Error('useMe fora de rota protegida');
  return { ...me, company: me.company, membership: me.membership };
}

/** Ends the session in this tab, and discards its records and what the user hasn't saved. */
async function discardSession(client: QueryClient) {
  dropAllButMe(client);
  await leaveWithoutAsking(() => closeSession(client));
}

/** Waits until React Query has notified the screens, so that the next screen doesn't get the old session. */
const screensAreTold = () => new Promise<void>((told) => notifyManager.schedule(told));

function sessionActions(
  client: QueryClient,
  onOpen: () => void,
  onSwitch: (isOnItsWay: boolean) => void,
): SessionActions {
  async function applySession(answer: AuthAnswer) {
    if (answer.me) onOpen();
    await openSession(client, answer);
    tellOtherTabs();
  }

  /** Opens a session with an empty cache, even for the same user in the same store. */
  async function enter(path: string, proof: object) {
    await settleSignOut();
    const answer = await api.post<AuthAnswer>(path, proof);
    if (!answer.mfaRequired) {
      dropAllButMe(client);
      await applySession(answer);
    }
    return answer;
  }

  return {
    applySession,
    login: (email, password) => enter('/auth/login', { email, password }),
    verifyMfa: (challengeToken, code) => enter('/auth/mfa', { challengeToken, code }),
    signup: (account) => enter('/auth/signup', account),

    async logout(mayOwe) {
      if (!(await signOutOnServer())) {
        if (!(await mayOwe())) return false;
        signOutOwed.set();
      }
      tellOtherTabs(signedOut);
      await discardSession(client);
      await screensAreTold();
      return true;
    },

    async switchCompany(companyId) {
      // Hides all screens during the switch, so that nobody works with data of the old store.
      onSwitch(true);
      try {
        const me = await switchStore(companyId);
        tellOtherTabs();
        await openSession(client, { me });
      } finally {
        onSwitch(false);
      }
    },

    async refresh() {
      // Cancels a running request, because its response may be older than the latest change.
      await client.cancelQueries({ queryKey: meKey });
      await client.invalidateQueries({ queryKey: meKey });
      await screensAreTold();
      return client.getQueryData<SessionRecord | null>(meKey) ?? null;
    },
  };
}
