import { formatPhone, formatTaxId, type ReceiptData, taxIdKind } from '@torvi/contracts';

/** Who sold: as much of it as the store wants to show. */
export function ReceiptStoreBlock({ store, settings }: Pick<ReceiptData, 'store' | 'settings'>) {
  const { name, legalName, document, address, logoUrl } = store;
  const phone = store.phone || store.whatsapp;
  return (
    <header>
      {settings.showLogo && logoUrl && (
        // Whole, so that the printer's own window finds it too.
        <img className="logo" src={new URL(logoUrl, location.origin).href} alt="" />
      )}
      <div>
        <h2>{name}</h2>
        {settings.showDocument && (
          // A sole trader's legal name is her own, often with her CPF behind it.
          <>
            {legalName && legalName !== name && <p className="small muted">{legalName}</p>}
            {document && (
              <p className="small">
                {taxIdKind(document)}: {formatTaxId(document)}
              </p>
            )}
          </>
        )}
        {settings.showAddress && address && <p className="small">{address}</p>}
        {settings.showPhone && phone && <p className="small">Tel.: {formatPhone(phone)}</p>}
      </div>
    </header>
  );
}
