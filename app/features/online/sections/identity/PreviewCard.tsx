/*
 * Puts the store preview in a card with a switch between the two layouts. The selection lives only
 * in this card, so trying a layout changes neither the form nor the saved theme.
 */
import type { CatalogTheme } from '@torvi/contracts';
import { SegmentedControl } from '@torvi/ui';
import { useState } from 'react';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import { StorePreview } from '../../preview/StorePreview.tsx';
import type { StoreLook } from '../../preview/StorePreviewMockup.tsx';

/** Shows the catalogue with the unsaved changes, in the layout "Novo" or "Clássico", as the user selects. */
export function PreviewCard({ theme, ...look }: StoreLook) {
  // Undefined until the user selects a layout. Until then the preview follows the `theme` prop.
  const [picked, setPicked] = useState<CatalogTheme>();
  // With theme "classic" and no selection, "classic" is shown. Once "modern" is picked, it stays,
  // even if `theme` changes.
  const shown = picked ?? theme;
  return (
    <SettingsCard>
      <div className="flex items-center justify-between gap-3">
        <h2 className="font-semibold text-title">Prévia</h2>
        <SegmentedControl
          aria-label="Versão da prévia"
          size="sm"
          value={shown}
          onChange={setPicked}
          options={[
            { value: 'modern', label: 'Novo' },
            { value: 'classic', label: 'Clássico' },
          ]}
        />
      </div>
      <StorePreview {...look} theme={shown} />
      <p className="text-center text-caption text-ink-3">
        Ilustração com as suas cores, logotipo e primeiro banner.
      </p>
    </SettingsCard>
  );
}
