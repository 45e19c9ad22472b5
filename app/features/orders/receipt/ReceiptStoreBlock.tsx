import { formatPhone, type ReceiptData } from '@torvi/contracts';
import { documentLabel } from './documentLabel.ts';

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
        {legalName && legalName !== name && <p className="small muted">{legalName}</p>}
        {settings.showDocument && document && <p className="small">{documentLabel(document)}</p>}
        {settings.showAddress && address && <p className="small">{address}</p>}
        {settings.showPhone && phone && <p className="small">Tel.: {formatPhone(phone)}</p>}
      </div>
    </header>
  );
}
