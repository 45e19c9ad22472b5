import sharp from 'sharp';
import { refuse } from '../server/refusal.ts';
import { runInQueue } from '../server/runInQueue.ts';
import type { ApiContext } from '../server/serverContext.ts';

/** A photo that was sent in, made ready for the web in two sizes. */
export interface Picture {
  fileName: string;
  full: Buffer;
  thumb: Buffer;
}

const fullSide = 1_600;
/** Enough for a tile of the counter on a phone with three dots to the pixel. */
const thumbSide = 400;
/** Some photos have to be unpacked whole, which takes gigabytes for more. */
const limitInputPixels = 100_000_000;

// Nothing else is even looked at: a small drawing can take minutes to measure.
sharp.block({ operation: ['VipsForeignLoad'] });
sharp.unblock({
  operation: ['Jpeg', 'Png', 'Webp'].map((format) => `VipsForeignLoad${format}Buffer`),
});

/**
 * Reads the photo of a form. Its content tells what it is, not its name. Drawing it anew also leaves out
 * what cameras write into their files, such as the place where the photo was taken.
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
    // Each takes much memory, and the threads that read files for the pages.
    const [full, thumb] = await runInQueue('pictures', () =>
      Promise.all([inside(fullSide), inside(thumbSide)]),
    );
    return { fileName: file.name, full, thumb };
  } catch {
    throw refuse.unprocessable('Não conseguimos ler esta imagem. Tente uma foto em JPG ou PNG.');
  }
}
