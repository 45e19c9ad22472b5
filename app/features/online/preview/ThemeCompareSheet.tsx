/*
 * Lets the user compare both catalogue themes and switch the store to one of them. The selection
 * is derived on each render from the local choice and the theme in `catalog`, and it decides the
 * marked card, the button label and what `confirm` does. Confirming the current theme just closes
 * the sheet. Another one is sent to the server, and only its success leads to the toast,
 * `onChanged` and closing, in that order.
 */
import type { CatalogSettings, CatalogTheme } from '@torvi/contracts';
import { FormSheet, NewBadge, OptionCards, toast } from '@torvi/ui';
import { useState } from 'react';
import { useMe } from '#core/session/AuthProvider.tsx';
import Circle from '~icons/ph/circle';
import RadioButton from '~icons/ph/radio-button-fill';
import { useUpdateCatalog } from '../api/catalog.ts';
import { StorePreview } from './StorePreview.tsx';
import { storeLook } from './storeLook.ts';
import { ThemeFeatures } from './ThemeFeatures.tsx';

interface ThemeCompareSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  catalog: CatalogSettings;
  /** Called after the catalogue has switched to the other version. */
  onChanged?: ((theme: CatalogTheme) => void) | undefined;
}

/**
 * The order here is the order of the cards. `as const` keeps the themes as literal types, so they
 * fit where a `CatalogTheme` is expected.
 */
const versions = [
  { theme: 'classic', label: 'Clássico', description: 'Simples e direto' },
  { theme: 'modern', label: 'Novo', description: 'Carrossel e títulos com destaque' },
] as const;

/**
 * Title and description of the success toast, by the theme that was switched to.
 */
const changedTexts = {
  classic: ['Catálogo clássico ativado', 'Visual mais simples, com um banner por vez.'],
  modern: ['Catálogo novo ativado!', 'Banners em carrossel e títulos com destaque já estão no ar.'],
} as const;

/** Shows both versions of the catalogue side by side and switches between them. */
export function ThemeCompareSheet({
  open,
  onOpenChange,
  catalog,
  onChanged,
}: ThemeCompareSheetProps) {
  const { name } = useMe().company;
  const update = useUpdateCatalog();
  const current = catalog.theme;
  // `insteadOf` records which theme was current when the user chose. Say `classic` is picked while
  // `modern` is current: once `catalog.theme` turns to `classic`, the two differ, the choice
  // lapses and `modern` is selected again.
  const [choice, setChoice] = useState({ theme: 'modern', insteadOf: current });
  // The user's choice no longer counts if another device has switched the version since. `modern` is then selected
  // again, as at first.
  const chosen = choice.insteadOf === current && choice.theme === 'classic' ? 'classic' : 'modern';

  function confirm() {
    // Keeping the current version needs no request, so neither the toast nor `onChanged` follows.
    if (chosen === current) return onOpenChange(false);
    update.mutate(
      { theme: chosen },
      {
        // Runs only on success, so after a failure the sheet stays open with the choice intact.
        // Being passed to `mutate`, it is also skipped if the sheet has been unmounted by then.
        onSuccess() {
          const [title, description] = changedTexts[chosen];
          toast.success(title, { description });
          onChanged?.(chosen);
          onOpenChange(false);
        },
      },
    );
  }

  // In each card, `theme` stands after the spread of `storeLook` and overrides the saved theme.
  // Both previews thus show the same store and differ only in version.
  return (
    <FormSheet
      open={open}
      onOpenChange={onOpenChange}
      size="lg"
      title="Comparar catálogos"
      description="Escolha a versão da sua vitrine. Você pode trocar quando quiser. Produtos e pedidos não mudam."
      cancelLabel="Cancelar"
      submitLabel={confirmLabel(chosen, current)}
      isSending={update.isPending}
      onSubmit={confirm}
    >
      <OptionCards
        aria-label="Versão do catálogo"
        value={chosen}
        onChange={(theme) => setChoice({ theme, insteadOf: current })}
        options={versions.map(({ theme, label, description }) => ({
          value: theme,
          label,
          description: theme === current ? 'Versão atual' : description,
          icon: theme === chosen ? <RadioButton /> : <Circle />,
          picture: (
            <div className="relative mx-auto max-w-42.5">
              <StorePreview {...storeLook(name, catalog)} theme={theme} />
              {theme === 'modern' && <NewBadge className="absolute -top-1.5 -right-1.5" />}
            </div>
          ),
        }))}
      />
      <ThemeFeatures />
    </FormSheet>
  );
}

/**
 * Equality is tested first, so the button offers to keep the version whichever one is current.
 * With `classic` current and `modern` chosen, it offers to activate the new one.
 */
function confirmLabel(chosen: CatalogTheme, current: CatalogTheme) {
  if (chosen === current) return 'Manter versão atual';
  return chosen === 'modern' ? 'Ativar o catálogo novo' : 'Usar o catálogo clássico';
}
