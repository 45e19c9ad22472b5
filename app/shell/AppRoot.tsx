import { PersistQueryClientProvider } from '@tanstack/react-query-persist-client';
import { Toaster, useIsDesktop } from '@torvi/ui';
import { useState } from 'react';
import { RouterProvider } from 'react-router/dom';
import { createQueryClient, persistOptions } from '#core/query/queryClient.ts';
import { AuthProvider } from '#core/session/AuthProvider.tsx';
import { createRouter } from './routes/router.tsx';

export function AppRoot() {
  const [client] = useState(createQueryClient);
  const [router] = useState(createRouter);
  const isDesktop = useIsDesktop();
  return (
    <PersistQueryClientProvider client={client} persistOptions={persistOptions}>
      <AuthProvider>
        {/* A tap draws the next screen at one go. In the slices of a transition it comes later. */}
        <RouterProvider router={router} useTransitions={false} />
        <Toaster position={isDesktop ? 'top-right' : 'top-center'} />
      </AuthProvider>
    </PersistQueryClientProvider>
  );
}
