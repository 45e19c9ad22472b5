/*
 * Loads the catalogue's settings and shows the page around them, with a skeleton or an error in
 * their place until they are there. Once loaded, a single publication state feeds the panel, the
 * preview's badge and the share sheet. The sheets are rendered beside the page content, and
 * `useCatalogSheet` connects them to the buttons: `open` asks for a sheet by name, and `sheet`
 * gives the props for that same name. A user without the permission gets the no-access page
 * instead.
 */
import type { CatalogSettings } from '@torvi/contracts';
import {
  Badge,
  BottomBar,
  BottomSpacer,
  Button,
  buttonClasses,
  Card,
  CardHeader,
  cx,
  lateSheet,
  useIsDesktop,
} from '@torvi/ui';
import { shareNatively } from '#core/browser/shareNatively.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import ArrowSquareOut from '~icons/ph/arrow-square-out';
import QrCode from '~icons/ph/qr-code';
import ShareNetwork from '~icons/ph/share-network';
import { useCatalog } from '../api/catalog.ts';
import { StorePreview } from '../preview/StorePreview.tsx';
import { storeLook } from '../preview/storeLook.ts';
import { NoAccessPage } from '../shared/NoAccessPage.tsx';
import { OnlineLoadError } from '../shared/OnlineLoadError.tsx';
import { catalogShareData } from '../sharing/catalogShareData.ts';
import { QrCodeCard } from '../sharing/QrCodeCard.tsx';
import { CatalogOutline, catalogColumns, catalogFrame } from './CatalogOutline.tsx';
import { CatalogSettingsLists } from './CatalogSettingsLists.tsx';
import { OrderNumberNotice } from './OrderNumberNotice.tsx';
import { PublicationPanel } from './PublicationPanel.tsx';
import { useCatalogSheet } from './useCatalogSheet.ts';
import { usePublication } from './usePublication.ts';

/**
 * The sheets' modules are imported on demand, which keeps their code out of this page's bundle.
 * The calls belong at module level: a component created during a render would be a new type each
 * time, so React would remount the sheet and lose what was typed in it.
 */
const CatalogAddressSheet = lateSheet(
  async () => (await import('../address/CatalogAddressSheet.tsx')).CatalogAddressSheet,
);
const ThemeCompareSheet = lateSheet(
  async () => (await import('../preview/ThemeCompareSheet.tsx')).ThemeCompareSheet,
);
const CatalogOrdersSheet = lateSheet(
  async () => (await import('../orders/CatalogOrdersSheet.tsx')).CatalogOrdersSheet,
);
const CatalogShareSheet = lateSheet(
  async () => (await import('../sharing/CatalogShareSheet.tsx')).CatalogShareSheet,
);

/** Classes with which both buttons at the bottom show their full text, even on the smallest phones. */
const barButton = 'max-lg:grow max-lg:gap-1.5 max-lg:px-2 max-lg:text-body';

/** Shows the catalogue's URL, whether it is published, and links to all its settings. */
export function CatalogPage() {
  const canManage = usePermission('catalog.manage');
  // The permission is passed in instead of guarding the call, because hooks must run in the same
  // order on every render. For the same reason the early return comes after the last hook.
  const { data: catalog, error, isError, refetch } = useCatalog(canManage);
  const { open } = useCatalogSheet();
  if (!canManage) return <NoAccessPage title={catalogFrame.title} />;

  // Data is checked before the error, so settings that are already there stay on screen even if an
  // error is reported too. The header button waits for the catalogue because the share sheet is
  // mounted inside `LoadedCatalog`: before that, there is nothing to open.
  return (
    <PageScaffold
      {...catalogFrame}
      actions={
        <HeaderAction
          label="QR Code e link"
          icon={<QrCode />}
          showLabel
          quiet
          disabled={!catalog}
          onClick={() => open('compartilhar')}
        />
      }
    >
      {catalog ? (
        <LoadedCatalog catalog={catalog} />
      ) : isError ? (
        <div className="p-4 lg:p-6">
          <OnlineLoadError
            error={error}
            message="Não foi possível carregar o catálogo."
            onRetry={refetch}
          />
        </div>
      ) : (
        <CatalogOutline />
      )}
    </PageScaffold>
  );
}

/**
 * Kept apart from `CatalogPage` so that its hooks can rely on a loaded catalogue.
 */
function LoadedCatalog({ catalog }: { catalog: CatalogSettings }) {
  const isDesktop = useIsDesktop();
  const storeName = useMe().company.name;
  // Called once and handed down, so that the switch, the badge and the share sheet agree on
  // whether the catalogue is published or changing.
  const publication = usePublication(catalog);
  const { isPublished } = publication;
  const { open, sheet } = useCatalogSheet();
  const link = { url: catalog.url, storeName, color: catalog.primaryColor };

  async function share() {
    // The system's share dialog is tried only for a published catalogue on a small screen. On a
    // desktop, `outcome` is false and the sheet opens. The sheet also opens for an unpublished
    // catalogue, where it offers to publish it, and when native sharing is 'unavailable'. Any
    // other outcome that isn't empty ends here.
    const outcome = isPublished && !isDesktop && (await shareNatively(catalogShareData(link)));
    if (!outcome || outcome === 'unavailable') open('compartilhar');
  }

  // On small screens the preview column isn't rendered at all, rather than hidden with CSS. The
  // preview's width follows the window's height: at 45rem it is (45 - 28) * 9 / 17 = 9rem. At
  // 56rem the formula gives about 14.8rem, which the limit cuts to 12.5rem.
  return (
    <>
      <div className={catalogColumns}>
        <div className="grid grid-cols-1 gap-4">
          <PublicationPanel catalog={catalog} publication={publication} />
          <div className="grid grid-cols-1 gap-4 max-lg:px-3">
            <OrderNumberNotice catalog={catalog} />
            <CatalogSettingsLists catalog={catalog} />
          </div>
        </div>
        {isDesktop && (
          <aside aria-label="Prévia do catálogo" className="sticky top-20 grid grid-cols-1 gap-4">
            <Card className="pb-5">
              <CardHeader
                title="Prévia"
                action={
                  <Badge tone={isPublished ? 'success' : 'neutral'} dot>
                    {isPublished ? 'No ar' : 'Fora do ar'}
                  </Badge>
                }
                className="pb-3"
              />
              {/* The preview's height is limited, so that the buttons of the QR code below it stay in view. */}
              <StorePreview
                {...storeLook(storeName, catalog)}
                className="max-w-[clamp(7rem,(100dvh-28rem)*9/17,12.5rem)]"
              />
            </Card>
            <QrCodeCard {...link} compact />
          </aside>
        )}
      </div>
      <BottomSpacer />
      <BottomBar wide className="max-lg:px-3">
        <a
          href={catalog.url}
          target="_blank"
          rel="noopener noreferrer"
          className={cx(buttonClasses({ variant: 'outline', size: 'lg' }), barButton, 'lg:ml-auto')}
        >
          {isDesktop && <ArrowSquareOut />}
          Abrir catálogo
        </a>
        <Button size="lg" leftIcon={<ShareNetwork />} onClick={share} className={barButton}>
          Compartilhar catálogo
        </Button>
      </BottomBar>

      <CatalogAddressSheet {...sheet('endereco')} catalog={catalog} />
      <ThemeCompareSheet {...sheet('versao')} catalog={catalog} />
      <CatalogOrdersSheet {...sheet('pedidos')} catalog={catalog} />
      <CatalogShareSheet
        {...sheet('compartilhar')}
        {...link}
        slug={catalog.slug}
        published={isPublished}
        publishing={publication.isChanging}
        onPublish={publication.publish}
      />
    </>
  );
}
