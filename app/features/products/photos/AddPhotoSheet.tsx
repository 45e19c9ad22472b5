/*
 * Offers the camera and the gallery as sources for new photos. Files from either one take the same
 * path: they go to the caller, then the sheet closes.
 */
import { countLabel } from '@torvi/contracts';
import { Sheet } from '@torvi/ui';
import { PhotoSource } from './PhotoSource.tsx';

interface AddPhotoSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /**
   * Can receive several files at once, because the gallery allows a multiple choice.
   */
  onFiles: (files: File[]) => void;
  /** Number of photos that can still be added to the product. */
  remaining: number;
}

export function AddPhotoSheet({ open, onOpenChange, onFiles, remaining }: AddPhotoSheetProps) {
  // Shared by both sources, so that the sheet closes itself after a choice and the caller only has
  // to handle the files.
  function take(files: File[]) {
    onFiles(files);
    onOpenChange(false);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      title="Adicionar nova foto"
      description={`Você pode adicionar mais ${countLabel(remaining, 'foto', 'fotos')}. Fotos claras, com fundo limpo, vendem mais.`}
    >
      <div className="grid gap-2 md:grid-cols-2">
        <PhotoSource
          from="camera"
          title="Tirar foto"
          description="Abre a câmera do aparelho"
          onFiles={take}
        />
        <PhotoSource
          from="gallery"
          multiple
          title="Escolher foto"
          description="Da galeria, pode escolher várias"
          onFiles={take}
        />
      </div>
    </Sheet>
  );
}
