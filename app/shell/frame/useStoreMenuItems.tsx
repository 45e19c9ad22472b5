import { type ActionMenuItem, Avatar } from '@torvi/ui';
import { useNavigate } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useAuth } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowSquareOut from '~icons/ph/arrow-square-out';
import Check from '~icons/ph/check-bold';
import Storefront from '~icons/ph/storefront';
import { useSwitchStore } from './useSwitchStore.ts';

/** Returns the entries of the store's menu: the other stores, the store's data, and the online catalogue. */
export function useStoreMenuItems(): ActionMenuItem[] {
  const { me } = useAuth();
  const navigate = useNavigate();
  const switchStore = useSwitchStore();
  const canEditStore = usePermission('settings.manage');
  if (!me?.company) return [];

  const { company, companies, catalog } = me;
  const stores = companies.map(
    ({ id, name, logoUrl }): ActionMenuItem => ({
      label:
        id === company.id ? (
          <span className="flex items-center justify-between gap-2 font-semibold">
            {name}{' '}
            <Check role="img" aria-label="Loja atual" className="size-4 text-primary-strong" />
          </span>
        ) : (
          name
        ),
      icon: <Avatar name={name} src={logoUrl} size={24} />,
      onSelect: () => {
        if (id !== company.id) void switchStore(id);
      },
    }),
  );

  const items: ActionMenuItem[] = companies.length > 1 ? [...stores, 'separator'] : [];
  if (canEditStore) {
    items.push({
      label: 'Dados da loja',
      icon: <Storefront />,
      onSelect: () => navigate(paths.storeSettings),
    });
  }
  if (catalog?.isPublished && catalog.url) {
    const { url } = catalog;
    items.push({
      label: 'Ver catálogo online',
      icon: <ArrowSquareOut />,
      onSelect: () => window.open(url, '_blank', 'noopener'),
    });
  }
  return items;
}
