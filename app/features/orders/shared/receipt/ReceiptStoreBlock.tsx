import { formatPhone, formatTaxId, type ReceiptData, taxIdKind } from '@torvi/contracts';

/** Shows the store's name, and the other details that the receipt settings select. */
export function ReceiptStoreBlock({ store, settings }: Pick<ReceiptData, 'store' | 'settings'>) {
  const { name, legalName, document, address, logoUrl } = store;
  const phone = store.phone || store.whatsapp;
  return (
    <header>
      {settings.showLogo && logoUrl && (
        // An absolute URL, because the window that prints the receipt can't resolve relative ones.
        <img className="logo" src={new URL(logoUrl, location.origin).href} alt="" />
      )}
      <div>
        <h2>{name}</h2>
        {settings.showDocument && (
          // If the CPF or CNPJ is hidden, the legal name is hidden too: the legal name of a sole trader often contains
          // her CPF.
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
