import { notifyManager, type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query';
import type { AuthAnswer, Company, Membership, SessionRecord, SignupInput } from '@torvi/contracts';
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { api, authEvents } from '../api/client.ts';
import { leaveWithoutAsking } from '../navigation/appHistory.ts';
import { forgetSavedCache } from '../query/savedCache.ts';
import { claimPageFor } from './pageOwner.ts';
import {
  closeSession,
  dropAllButMe,
  meKey,
  meQuery,
  openSession,
  switchStore,
} from './sessionCache.ts';
import { settleSignOut, signOutOnServer, signOutOwed } from './signOutOwed.ts';
import { forgetKeptLists } from './withDeviceCache.ts';

interface AuthContext extends SessionActions {
  /** Null while nobody is known to be signed in. */
  me: SessionRecord | null;
  /** Nothing is known yet, neither from the server nor from the device, or a fresh page is on its way. */
  isLoading: boolean;
  /** The server could not be asked, and the device remembers nobody. */
  unreachable: boolean;
  /** How many sessions this tab has opened. The page that opens one says itself where it leads. */
  sessionsOpened: number;
}

/** What changes the session. Failures are passed on. */
interface SessionActions {
  applySession: (answer: AuthAnswer) => Promise<void>;
  /** An answer with `mfaRequired` changes nothing yet: `verifyMfa` follows. */
  login: (email: string, password: string) => Promise<AuthAnswer>;
  verifyMfa: (challengeToken: string, code: string) => Promise<AuthAnswer>;
  signup: (account: SignupInput) => Promise<AuthAnswer>;
  /** Where the server can't be reached, `mayOwe` decides. Resolves to whether the user has left. */
  logout: (mayOwe: () => Promise<boolean>) => Promise<boolean>;
  switchCompany: (companyId: string) => Promise<void>;
  /** Resolves to the new record once it has arrived. */
  refresh: () => Promise<SessionRecord | null>;
}

/** Tabs share the server's session. Whoever changes it tells the others, which then read whose it is. */
const otherTabs = 'BroadcastChannel' in globalThis ? new BroadcastChannel('tv.session') : null;
const tellOtherTabs = () => otherTabs?.postMessage(null);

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
    const readAgain = () => void client.invalidateQueries({ queryKey: meKey });
    authEvents.addEventListener('unauthenticated', close);
    otherTabs?.addEventListener('message', readAgain);
    return () => {
      authEvents.removeEventListener('unauthenticated', close);
      otherTabs?.removeEventListener('message', readAgain);
    };
  }, [client]);

  const context = {
    ...actions,
    me,
    isLoading: isPending || isSwitching || !claimPageFor(me),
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

/** The session as every screen behind the gate may rely on it. */
export function useMe(): SessionRecord & { company: Company; membership: Membership } {
  const { me } = useAuth();
  if (!me?.company || !me.membership) throw new Error('useMe fora de rota protegida');
  return { ...me, company: me.company, membership: me.membership };
}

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

  /** A sign-in starts from an empty cache, even for the same person in the same store. */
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
      dropAllButMe(client);
      await leaveWithoutAsking(() => closeSession(client));
      await Promise.all([forgetSavedCache(), forgetKeptLists()]).catch(() => {});
      tellOtherTabs();
      return true;
    },

    async switchCompany(companyId) {
      // Nothing of the old store is to be used any more.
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
      // An answer that is on its way already may be older than what is to be shown.
      await client.cancelQueries({ queryKey: meKey });
      await client.invalidateQueries({ queryKey: meKey });
      // Screens are told a moment later. Who goes on to another one must not meet the old record there.
      await new Promise<void>((told) => notifyManager.schedule(told));
      return client.getQueryData<SessionRecord | null>(meKey) ?? null;
    },
  };
}
