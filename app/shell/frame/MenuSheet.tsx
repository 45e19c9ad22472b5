import { Avatar, Button, ListGroup, ListItem, Sheet, ThemeSwitch } from '@torvi/ui';
import { useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { findActiveNavItem } from '#core/navigation/activeNavItem.ts';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import ShieldCheck from '~icons/ph/shield-check';
import SignOut from '~icons/ph/sign-out';
import { MenuTile } from './MenuTile.tsx';
import { StoreList } from './StoreList.tsx';
import { useNavSections } from './useNavSections.ts';
import { useOpenOrdersCount } from './useOpenOrdersCount.ts';
import { useShellStore } from './useShellStore.ts';
import { useSignOut } from './useSignOut.ts';

/** Shows the menu of narrow layouts: all screens, the stores and the account. */
export function MenuSheet() {
  const open = useShellStore((shell) => shell.menuOpen);
  const setOpen = useShellStore((shell) => shell.setMenuOpen);
  const setPaletteOpen = useShellStore((shell) => shell.setPaletteOpen);
  const navigate = useNavigate();
  const signOut = useSignOut();
  const { user } = useMe();
  const close = () => setOpen(false);

  function search() {
    close();
    // Delayed until the sheet has closed, because closing the sheet would take the focus away from the palette.
    setTimeout(() => setPaletteOpen(true), 180);
  }

  return (
    <Sheet open={open} onOpenChange={setOpen} title="Menu" hideTitle>
      <nav aria-label="Menu principal" className="grid grid-cols-1 gap-5">
        <StoreCard onSwitch={close} />
        <button
          type="button"
          onClick={search}
          className="flex h-11 items-center gap-2.5 rounded-lg bg-surface-2 px-3.5 text-ink-3"
        >
          <MagnifyingGlass aria-hidden="true" className="size-5" />
          Buscar telas, produtos, clientes
        </button>
        <Sections onNavigate={close} />
        <div className="flex flex-wrap items-center justify-between gap-x-3 gap-y-2">
          <span className="font-medium">Aparência</span>
          <ThemeSwitch size="sm" className="grow sm:grow-0" />
        </div>
        <ListGroup inset>
          <ListItem
            leading={<ShieldCheck />}
            title="Minha conta e segurança"
            subtitle={user.email}
            onClick={() => {
              close();
              void navigate(paths.security);
            }}
          />
          <ListItem
            leading={<SignOut />}
            title="Sair"
            danger
            chevron={false}
            onClick={() => {
              close();
              void signOut();
            }}
          />
        </ListGroup>
      </nav>
    </Sheet>
  );
}

function StoreCard({ onSwitch }: { onSwitch: () => void }) {
  const { company, companies, user } = useMe();
  const [isListOpen, setListOpen] = useState(false);

  return (
    <div className="grid grid-cols-1 gap-3">
      <div className="flex items-center gap-3">
        <Avatar name={company.name} src={company.logoUrl} size={48} />
        <div className="min-w-0 grow">
          <p className="cut text-title font-semibold">{company.name}</p>
          <p className="cut text-label text-ink-3">{user.name}</p>
        </div>
        {companies.length > 1 && (
          <Button
            variant="soft"
            size="sm"
            aria-label="Trocar de loja"
            aria-expanded={isListOpen}
            onClick={() => setListOpen(!isListOpen)}
          >
            Trocar
          </Button>
        )}
      </div>
      {isListOpen && (
        <StoreList
          onChoose={(isOther) => {
            setListOpen(false);
            if (isOther) onSwitch();
          }}
        />
      )}
    </div>
  );
}

function Sections({ onNavigate }: { onNavigate: () => void }) {
  const sections = useNavSections();
  const openOrders = useOpenOrdersCount();
  const { pathname } = useLocation();
  const active = findActiveNavItem(
    pathname,
    sections.flatMap((section) => section.items),
  );
  return sections.map((section) => (
    <section key={section.key} aria-label={section.label} className="grid gap-2">
      <h3 className="text-label font-medium text-ink-3">{section.label}</h3>
      <div className="grid grid-cols-4 gap-x-1 gap-y-2">
        {section.items.map((item) => (
          <MenuTile
            key={item.key}
            item={item}
            active={item === active}
            badge={item.badge === 'orders' ? openOrders : 0}
            onClick={onNavigate}
          />
        ))}
      </div>
    </section>
  ));
}
