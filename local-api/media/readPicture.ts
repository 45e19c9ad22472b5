import sharp from 'sharp';
import { refuse } from '../server/refusal.ts';
import { runInQueue } from '../server/runInQueue.ts';
import type { ApiContext } from '../server/serverContext.ts';

export interface Picture {
  fileName: string;
  full: Buffer;
  thumb: Buffer;
}

const fullSide = 1_600;
/** Longest side in pixels: enough for a product tile on a phone with a high-resolution screen. */
const thumbSide = 400;
/** Maximum number of pixels in an uploaded photo. Decoding a larger one may take gigabytes of memory. */
const limitInputPixels = 100_000_000;

// Only JPG, PNG and WebP are allowed, because even a small file in another format, such as SVG, can take minutes to
// read.
sharp.block({ operation: ['VipsForeignLoad'] });
sharp.unblock({
  operation: ['Jpeg', 'Png', 'Webp'].map((format) => `VipsForeignLoad${format}Buffer`),
});

/**
 * Reads an uploaded photo and returns it in two sizes. The format is recognised by the content, not by the file name.
 * Both sizes are encoded anew, without the camera's metadata, such as the place where the photo was taken.
 */
export async function readPicture(c: ApiContext): Promise<Picture> {
  const { file } = await c.req.parseBody().catch(() => ({ file: undefined }));
  if (!(file instanceof File)) {
    throw refuse.fields({ file: 'Escolha um arquivo de imagem (JPG, PNG ou WebP).' });
  }
  try {
    const photo = sharp(await file.arrayBuffer(), { failOn: 'error', limitInputPixels });
    const inside = (side: number) =>
      photo
        .clone()
        .autoOrient()
        .resize(side, side, { fit: 'inside', withoutEnlargement: true })
        .webp({ quality: 80 })
        .toBuffer();
    // Processes one photo at a time. Each photo needs much memory, and uses threads that other requests need.
    const [full, thumb] = await runInQueue('pictures', () =>
      Promise.all([inside(fullSide), inside(thumbSide)]),
    );
    return { fileName: file.name, full, thumb };
  } catch {
    throw refuse.unprocessable('Não conseguimos ler esta imagem. Tente uma foto em JPG ou PNG.');
  }
}
