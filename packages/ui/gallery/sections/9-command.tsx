/*
 * Demonstrates the command palette with a short list of actions and, on request, 300 generated
 * products. `show` chooses the list and opens the palette, and its entries then show a toast, open
 * a sheet or do nothing. The groups are passed on unfiltered. The search text is kept here only to
 * switch `loading` on while it isn't empty.
 */
import { Button, type CommandGroup, CommandMenu, Sheet, toast } from '@torvi/ui';
import { useState } from 'react';
import Moon from '~icons/ph/moon';
import Package from '~icons/ph/package';
import Plus from '~icons/ph/plus';
import Storefront from '~icons/ph/storefront';
import { Samples } from '../Samples.tsx';

export const title = 'Paleta de comandos';

/**
 * Built once when the module loads, so renders of the component reuse the same 300 items. Names
 * alternate and numbers start at 1: index 0 gives `produto:0` with "Camiseta básica 1", index 1
 * gives `produto:1` with "Legging cintura alta 2". The ids must stay distinct, which the index
 * ensures.
 */
const products: CommandGroup = {
  heading: 'Produtos',
  items: Array.from({ length: 300 }, (_, index) => ({
    id: `produto:${index}`,
    label: `${index % 2 ? 'Legging cintura alta' : 'Camiseta básica'} ${index + 1}`,
    hint: 'R$ 89,90',
    icon: <Package />,
    keywords: [`78900000${index}`],
    onSelect: () => toast(`Produto ${index + 1}`),
  })),
};

export default function Commands() {
  const [isLarge, setLarge] = useState(false);
  const [open, setOpen] = useState(false);
  const [isSheetOpen, setSheetOpen] = useState(false);
  const [search, setSearch] = useState('');

  const actions: CommandGroup = {
    heading: 'Ações',
    items: [
      {
        id: 'venda',
        label: 'Nova venda',
        icon: <Plus />,
        shortcut: ['Ctrl', 'Enter'],
        keywords: ['vender', 'caixa'],
        // Sets only the sheet's state. The palette's own `open` changes through `onOpenChange`,
        // not here.
        onSelect: () => setSheetOpen(true),
      },
      {
        id: 'catalogo',
        label: 'Ver catálogo',
        icon: <Storefront />,
        hint: 'Abre em outra aba',
        onSelect: () => toast('Catálogo'),
      },
      { id: 'tema', label: 'Usar tema escuro', icon: <Moon />, shortcut: 'T', onSelect: () => {} },
      { id: 'loja', label: 'Trocar de loja', disabled: true, onSelect: () => {} },
    ],
  };

  // Both updates land in the same render, so the palette opens with the right groups from the
  // start.
  function show(large: boolean) {
    setLarge(large);
    setOpen(true);
  }

  return (
    <Samples>
      <Button variant="outline" onClick={() => show(false)}>
        Abrir paleta
      </Button>
      <Button variant="outline" onClick={() => show(true)}>
        Abrir com 300 produtos
      </Button>
      <CommandMenu
        open={open}
        onOpenChange={(next) => {
          setOpen(next);
          // Closing discards the search text. Otherwise, the old text could keep `loading` true at
          // the next opening.
          if (!next) setSearch('');
        }}
        groups={isLarge ? [actions, products] : [actions]}
        loading={search !== ''}
        onSearchChange={setSearch}
        footer="Tecle / em qualquer tela para buscar"
      />
      <Sheet open={isSheetOpen} onOpenChange={setSheetOpen} title="Nova venda">
        A paleta fecha antes de abrir outra janela.
      </Sheet>
    </Samples>
  );
}
