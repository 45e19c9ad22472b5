import { maxImageBytes } from '@torvi/contracts';
import { Avatar, Button, Spinner, toast } from '@torvi/ui';
import { useRef } from 'react';
import { FileInput } from '#core/form/FileInput.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useUploadLogo } from '#core/settings/company.ts';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import UploadSimple from '~icons/ph/upload-simple';

/** Uploads the store's logo. The new logo is saved at once, even if the user doesn't save the form on this page. */
export function StoreLogoCard({ canEdit }: { canEdit: boolean }) {
  const { name, logoUrl } = useMe().company;
  const picker = useRef<HTMLInputElement>(null);
  const upload = useUploadLogo();

  function choose([file]: [File, ...File[]]) {
    if (!file.type.startsWith('image/')) toast.error('Escolha uma imagem (PNG, JPG ou WebP).');
    else if (file.size > maxImageBytes) toast.error('Imagem muito grande (máximo 10 MB).');
    else upload.mutate(file);
  }

  return (
    <SettingsCard>
      <div className="flex flex-wrap items-center gap-4">
        <div className="relative shrink-0">
          <Avatar name={name} src={logoUrl} size={72} />
          {upload.isPending && (
            <span
              data-theme="dark"
              className="absolute inset-0 grid place-items-center rounded-full bg-dark/60 text-on-dark"
            >
              <Spinner />
            </span>
          )}
        </div>
        <div className="min-w-0 grow basis-48">
          <p className="font-semibold">Logo da loja</p>
          <p className="text-caption text-ink-3">
            Quadrada, de preferência com fundo branco. Aparece no catálogo, no recibo e no menu.
          </p>
        </div>
        {canEdit && (
          <>
            <FileInput
              ref={picker}
              accept="image/png,image/jpeg,image/webp"
              aria-label="Arquivo da logo"
              onPick={choose}
            />
            <Button
              variant="outline"
              size="sm"
              leftIcon={<UploadSimple />}
              loading={upload.isPending}
              onClick={() => picker.current?.click()}
            >
              {logoUrl ? 'Trocar logo' : 'Enviar logo'}
            </Button>
          </>
        )}
      </div>
    </SettingsCard>
  );
}
