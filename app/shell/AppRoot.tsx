import { PersistQueryClientProvider } from '@tanstack/react-query-persist-client';
import { Toaster, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { createQueryClient, persistOptions } from '#core/query/queryClient.ts';
import { AuthProvider } from '#core/session/AuthProvider.tsx';
import { AppRouter } from './routes/AppRouter.tsx';

export function AppRoot() {
  const [client] = useState(createQueryClient);
  const isDesktop = useIsDesktop();
  return (
    <PersistQueryClientProvider client={client} persistOptions={persistOptions}>
      <AuthProvider>
        <AppRouter />
        <Toaster position={isDesktop ? 'top-right' : 'top-center'} />
      </AuthProvider>
    </PersistQueryClientProvider>
  );
}
