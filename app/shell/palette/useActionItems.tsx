import type { PermissionKey } from '@torvi/contracts';
import { type CommandItem, useTheme } from '@torvi/ui';
import { useMemo } from 'react';
import { useNavigate } from 'react-router';
import type { NavIcon } from '#core/navigation/navItems.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import ArrowSquareOut from '~icons/ph/arrow-square-out';
import CashRegister from '~icons/ph/cash-register';
import GlobeSimple from '~icons/ph/globe-simple';
import Moon from '~icons/ph/moon';
import PlusCircle from '~icons/ph/plus-circle';
import Sun from '~icons/ph/sun';

interface Shortcut {
  id: string;
  label: string;
  icon: NavIcon;
  perm: PermissionKey;
  keywords: readonly string[];
  to: string;
}

const shortcuts: readonly Shortcut[] = [
  {
    id: 'a:venda',
    label: 'Nova venda',
    icon: PlusCircle,
    perm: 'sales.create',
    keywords: ['vender', 'pdv', 'caixa'],
    to: paths.sell,
  },
  {
    id: 'a:produto',
    label: 'Novo produto',
    icon: PlusCircle,
    perm: 'products.manage',
    keywords: ['cadastrar produto'],
    to: paths.newProduct,
  },
  {
    id: 'a:cliente',
    label: 'Novo cliente',
    icon: PlusCircle,
    perm: 'customers.manage',
    keywords: ['cadastrar cliente'],
    to: paths.newCustomer,
  },
  {
    id: 'a:despesa',
    label: 'Nova despesa',
    icon: PlusCircle,
    perm: 'finance.manage',
    keywords: ['conta a pagar', 'lançamento', 'gasto'],
    to: withQuery(paths.entries, { tipo: 'despesa', novo: 'despesa' }),
  },
  {
    id: 'a:caixa',
    label: 'Abrir caixa',
    icon: CashRegister,
    perm: 'cash.operate',
    keywords: ['fechar caixa', 'sangria', 'suprimento'],
    to: paths.cashRegister,
  },
];

const catalogSettings: Shortcut = {
  id: 'a:catalogo',
  label: 'Ver catálogo',
  icon: GlobeSimple,
  perm: 'catalog.manage',
  keywords: ['loja online', 'vitrine'],
  to: paths.catalog,
};

/** Returns the palette's actions that the user has permission for. */
export function useActionItems(): CommandItem[] {
  const { membership, catalog } = useMe();
  const { permissions } = membership;
  const publicCatalog = catalog?.isPublished ? catalog.url : '';
  const navigate = useNavigate();
  const theme = useThemeItem();

  return useMemo(() => {
    const offered = publicCatalog ? shortcuts : [...shortcuts, catalogSettings];
    const items = offered
      .filter(({ perm }) => permissions.includes(perm))
      .map(({ icon: Icon, to, ...shortcut }) => ({
        ...shortcut,
        icon: <Icon aria-hidden="true" />,
        onSelect: () => void navigate(to),
      }));
    return [...items, ...(publicCatalog ? [catalogItem(publicCatalog)] : []), theme];
  }, [permissions, publicCatalog, navigate, theme]);
}

function catalogItem(url: string): CommandItem {
  return {
    id: 'a:catalogo',
    label: 'Ver catálogo',
    hint: 'Abre em outra aba',
    icon: <ArrowSquareOut aria-hidden="true" />,
    keywords: ['loja online', 'vitrine', 'site'],
    onSelect: () => window.open(url, '_blank', 'noopener'),
  };
}

function useThemeItem(): CommandItem {
  const { resolvedTheme, toggleTheme } = useTheme();
  const isDark = resolvedTheme === 'dark';
  return useMemo(
    () => ({
      id: 'a:tema',
      label: isDark ? 'Usar tema claro' : 'Usar tema escuro',
      icon: isDark ? <Sun aria-hidden="true" /> : <Moon aria-hidden="true" />,
      keywords: ['tema', 'aparência', 'modo escuro', 'modo claro'],
      onSelect: toggleTheme,
    }),
    [isDark, toggleTheme],
  );
}
