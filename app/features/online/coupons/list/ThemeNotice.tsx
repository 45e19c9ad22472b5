/*
 * Warns that coupons don't show in the classic catalogue and lets the user switch to the new
 * theme. A single `sheet` state decides whether the offer, the comparison or neither is open, so
 * the two can't be open together.
 */
import { Button, IlloCoupons, lateSheet, Notice, Sheet, toast } from '@torvi/ui';
import { useState } from 'react';
import { usePermission } from '#core/session/usePermission.ts';
import { useCatalog, useUpdateCatalog } from '../../api/catalog.ts';

/**
 * The dynamic import keeps the comparison out of this module's static imports.
 */
const ThemeCompareSheet = lateSheet(
  async () => (await import('../../preview/ThemeCompareSheet.tsx')).ThemeCompareSheet,
);

/**
 * Tells the user that the classic catalogue doesn't accept coupons, and offers the new one. The offer opens
 * automatically with the page.
 */
export function ThemeNotice() {
  const { data: catalog } = useCatalog(usePermission('catalog.manage'));
  const update = useUpdateCatalog();
  // Starts as `offer` before the theme is known. The offer's sheet also requires `isClassic`, so a
  // store with another theme never sees it.
  const [sheet, setSheet] = useState<'offer' | 'comparison' | null>('offer');
  if (!catalog) return null;

  const isClassic = catalog.theme === 'classic';
  const activate = () =>
    update.mutate(
      { theme: 'modern' },
      {
        // Runs only if the update succeeds; after a failure the offer stays open and the user can
        // try again.
        onSuccess() {
          toast.success('Catálogo novo ativado!', {
            description: 'Agora seus cupons já podem ser usados na vitrine.',
          });
          setSheet(null);
        },
      },
    );

  // Closing the comparison leads back to the offer, unless `onChanged` has already set the state
  // to null: `current && 'offer'` then stays null, so the offer doesn't reopen after a change of
  // theme.
  return (
    <>
      {isClassic && (
        <Notice
          tone="warning"
          title="Seus cupons ainda não aparecem no catálogo"
          action={
            <Button size="sm" variant="outline" onClick={() => setSheet('offer')}>
              Ativar o catálogo novo
            </Button>
          }
        >
          Cupons funcionam no catálogo novo. No PDV, você já pode usá-los normalmente.
        </Notice>
      )}
      <Sheet
        size="sm"
        open={isClassic && sheet === 'offer'}
        onOpenChange={() => setSheet(null)}
        title="Ativar o catálogo novo?"
        footer={
          <>
            <Button variant="ghost" size="lg" onClick={() => setSheet('comparison')}>
              Comparar catálogos
            </Button>
            <Button size="lg" loading={update.isPending} onClick={activate}>
              Ativar o catálogo novo
            </Button>
          </>
        }
      >
        <IlloCoupons className="mx-auto mb-4 h-auto w-44" />
        <p className="text-center text-ink-2 text-pretty">
          Cupons é uma novidade exclusiva do catálogo novo! Quer ativá-lo e ter acesso a essa
          funcionalidade?
        </p>
      </Sheet>
      <ThemeCompareSheet
        open={sheet === 'comparison'}
        onOpenChange={() => setSheet((current) => current && 'offer')}
        catalog={catalog}
        onChanged={() => setSheet(null)}
      />
    </>
  );
}
