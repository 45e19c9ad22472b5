/*
 * Asks the AI for a product's data in a sheet and passes the answer to `onApply`, or shows a
 * notice while the AI is unavailable. useSuggestionPhoto uploads a photo as soon as it is chosen,
 * so the request carries only its id, with the typed words as a hint. On success the photo is
 * handed over and the sheet closes, which resets photo, error and text. After a failure all of
 * them stay, so that the user can try again.
 */
import { useMutation } from '@tanstack/react-query';
import { maxCommentLength, type ProductSuggestion, type UploadedImage } from '@torvi/contracts';
import { Button, Sheet, Skeleton, TextareaField } from '@torvi/ui';
import { useEffect, useEffectEvent, useState } from 'react';
import { takeErrorMessage } from '#core/api/errors.ts';
import Sparkle from '~icons/ph/sparkle-fill';
import { requestProductSuggestion } from '../api/assistant.ts';
import { PhotoSource } from '../photos/PhotoSource.tsx';
import { AiUnavailableSheet } from './AiUnavailableSheet.tsx';
import { SuggestionPhotoPreview } from './SuggestionPhotoPreview.tsx';
import type { AiState } from './useAiState.ts';
import { useSuggestionPhoto } from './useSuggestionPhoto.ts';

interface AiSuggestionSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  state: AiState;
  /** Called with the suggestion and its photo. Undefined: the suggestion is based on words only. */
  onApply: (suggestion: ProductSuggestion, image: UploadedImage | undefined) => void;
}

/** Lets the AI suggest all data of a product, based on a photo or a few words. */
export function AiSuggestionSheet({ state, ...sheet }: AiSuggestionSheetProps) {
  return state === 'unavailable' ? (
    <AiUnavailableSheet {...sheet} />
  ) : (
    <SuggestionSheet {...sheet} />
  );
}

/**
 * Counts after trimming, and matters only without an uploaded photo. With one, a shorter hint is
 * accepted and sent too.
 */
const minHintLength = 3;

function SuggestionSheet({ open, onOpenChange, onApply }: Omit<AiSuggestionSheetProps, 'state'>) {
  const [hint, setHint] = useState('');
  const { photo, ...photoActions } = useSuggestionPhoto();
  const generation = useMutation({ mutationFn: requestProductSuggestion });
  const isGenerating = generation.isPending;
  const image = photo?.image;
  const words = hint.trim();
  // A running upload blocks the request even if there are enough words, because it would go out
  // without the photo. After a failed upload there is no image, but three characters of text are
  // still enough.
  const canGenerate = photo?.status !== 'uploading' && (image || words.length >= minHintLength);

  function generate() {
    // Photo and words are left out when missing, so a request based on words alone has no
    // `mediaId` key at all.
    const request = {
      mode: 'full' as const,
      ...(image && { mediaId: image.id }),
      ...(words && { hint: words }),
    };
    generation.mutate(request, {
      onSuccess(suggestion) {
        // Has to happen before the sheet closes: the reset on closing calls `remove`, which would
        // delete the image from the server although the form now uses it. The local `image` still
        // holds it for the next line.
        photoActions.handOver();
        onApply(suggestion, image);
        onOpenChange(false);
      },
    });
  }

  // The error of an earlier request is cleared first, so that it doesn't stand below a new photo.
  // If no file was picked, nothing is uploaded.
  function choosePhoto([file]: File[]) {
    generation.reset();
    if (file) photoActions.choose(file);
  }

  function startAfresh() {
    photoActions.remove();
    generation.reset();
    setHint('');
  }

  // There is room for one message, and a failed upload takes precedence over a failed request.
  const failure = photo?.error ?? (generation.error && takeErrorMessage(generation.error));

  return (
    <Sheet
      open={open}
      onOpenChange={(next) => !isGenerating && onOpenChange(next)}
      modalLocked={isGenerating}
      title="Criar com IA"
      description="Tire uma foto ou descreva o produto. A IA sugere nome, descrição, categoria, tags e variações."
      footer={
        <Button
          size="lg"
          block
          leftIcon={<Sparkle aria-hidden="true" />}
          loading={isGenerating}
          disabled={!canGenerate}
          onClick={generate}
        >
          {isGenerating ? 'Criando o cadastro...' : 'Gerar cadastro'}
        </Button>
      }
    >
      <div className="grid gap-4">
        {photo ? (
          <SuggestionPhotoPreview
            photo={photo}
            onRetry={photoActions.retry}
            onRemove={isGenerating ? undefined : photoActions.remove}
          />
        ) : (
          <div className="grid gap-2 md:grid-cols-2">
            <PhotoSource from="camera" title="Tirar foto" onFiles={choosePhoto} />
            <PhotoSource from="gallery" title="Escolher da galeria" onFiles={choosePhoto} />
          </div>
        )}
        <TextareaField
          label={photo ? 'Descreva o produto (opcional)' : 'Descreva o produto'}
          rows={3}
          maxLength={maxCommentLength}
          disabled={isGenerating}
          placeholder="Ex.: legging preta de cintura alta, tecido suplex, tamanhos P ao GG"
          value={hint}
          onChange={(event) => setHint(event.target.value)}
        />
        {isGenerating && (
          <div role="status" className="grid gap-2 text-ink-2 text-label">
            A IA está analisando o produto...
            <Skeleton className="h-3.5 w-4/5" />
            <Skeleton className="h-3.5 w-3/5" />
          </div>
        )}
        {failure && (
          <p role="alert" className="font-medium text-danger text-label">
            {failure}
          </p>
        )}
        <p className="text-caption text-ink-3">Você revisa tudo antes de salvar.</p>
      </div>
      <WhenClosed run={startAfresh} />
    </Sheet>
  );
}

/**
 * Calls `run`, which resets the sheet, once the closing animation is over, so that the content doesn't change before.
 */
function WhenClosed({ run }: { run: () => void }) {
  // The effect below is set up only once, but through useEffectEvent its cleanup calls the latest
  // `run` instead of the one from the first render.
  const close = useEffectEvent(run);
  // Nothing happens on mount. The cleanup does the work, when React removes the sheet's content.
  useEffect(() => () => close(), []);
  return null;
}
