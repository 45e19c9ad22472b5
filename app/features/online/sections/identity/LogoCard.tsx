/*
 * Shows the store's logo with buttons to replace or remove it, and leaves both actions to the
 * parent. It keeps no state of its own: the URL, the upload flag and the callbacks are props. A
 * picked file goes from the hidden picker through the check of type and size, and then either to
 * an error toast or to the parent's upload.
 */
import { Button, Spinner, toast } from '@torvi/ui';
import { useRef } from 'react';
import { FileInput } from '#core/form/FileInput.tsx';
import { SettingsCard } from '#core/settings/SettingsCard.tsx';
import ImageSquare from '~icons/ph/image-square';
import UploadSimple from '~icons/ph/upload-simple';
import { CATALOG_IMAGE_TYPES, checkCatalogImage } from './catalogImages.ts';

interface LogoCardProps {
  /**
   * Null shows the placeholder icon, changes the upload button's text and hides the remove button.
   */
  logoUrl: string | null;
  /**
   * While true, a spinner covers the thumbnail and the remove button is disabled, so a removal
   * can't start in the middle of an upload.
   */
  isUploading: boolean;
  onUpload: (image: File) => void;
  onRemove: () => void;
}

export function LogoCard({ logoUrl, isUploading, onUpload, onRemove }: LogoCardProps) {
  // Lets the visible button open the file picker by clicking the input.
  const picker = useRef<HTMLInputElement>(null);

  // The tuple type promises at least one file, so `image` is always defined. Further files would
  // be ignored.
  function take([image]: [File, ...File[]]) {
    // The input's `accept` is only a hint to the picker, and it says nothing about size, so the
    // file is checked again here.
    const objection = checkCatalogImage(image);
    if (objection) toast.error(objection);
    else onUpload(image);
  }

  return (
    <SettingsCard
      title="Logotipo"
      description="Aparece no topo do catálogo e no ícone do link compartilhado."
    >
      <div className="flex flex-wrap items-center gap-4">
        <div className="relative grid size-20 shrink-0 place-items-center overflow-hidden rounded-xl bg-surface-2 text-ink-3 inset-ring inset-ring-line">
          {logoUrl ? (
            <img
              src={logoUrl}
              alt="Logotipo atual"
              className="size-full bg-[#fff] object-contain"
            />
          ) : (
            <ImageSquare className="size-7" />
          )}
          {isUploading && (
            <span
              data-theme="dark"
              className="absolute inset-0 grid place-items-center bg-dark/60 text-on-dark"
            >
              <Spinner />
            </span>
          )}
        </div>
        <div className="grid min-w-0 grow basis-56 gap-2">
          <div className="flex flex-wrap gap-2">
            <FileInput
              ref={picker}
              accept={CATALOG_IMAGE_TYPES.join()}
              aria-label="Arquivo do logotipo"
              onPick={take}
            />
            <Button
              variant="outline"
              size="sm"
              leftIcon={<UploadSimple />}
              aria-label={logoUrl ? 'Trocar logotipo' : undefined}
              loading={isUploading}
              onClick={() => picker.current?.click()}
            >
              {logoUrl ? 'Trocar' : 'Enviar logotipo'}
            </Button>
            {logoUrl && (
              <Button
                variant="ghost"
                size="sm"
                aria-label="Remover logotipo"
                className="text-danger"
                disabled={isUploading}
                onClick={onRemove}
              >
                Remover
              </Button>
            )}
          </div>
          <p className="text-caption text-ink-3">
            Imagem quadrada (ex.: 512 × 512), JPG, PNG ou WEBP de até 10 MB.
          </p>
        </div>
      </div>
    </SettingsCard>
  );
}
