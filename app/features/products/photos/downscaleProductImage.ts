const maxSide = 1_600;
const quality = 0.82;

/**
 * Returns a photo as a JPEG of at most 1,600 pixels per side, for a quick upload. Throws if the file can't be read as
 * an image.
 */
export function downscaleProductImage(file: File): Promise<File> {
  // One photo at a time, because ten decoded photos need more memory than a cheap phone has.
  const result = queue.then(() => downscale(file));
  queue = result.catch(() => {});
  return result;
}

let queue: Promise<unknown> = Promise.resolve();

async function downscale(file: File): Promise<File> {
  const picture = await decode(file);
  const { width, height, scale } = fittedSize(picture);
  const canvas = document.createElement('canvas');
  canvas.width = width;
  canvas.height = height;
  const context = canvas.getContext('2d');
  if (!context) return file;

  // JPEG has no transparency: without a white background, transparent areas would become black.
  context.fillStyle = '#ffffff';
  context.fillRect(0, 0, width, height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, width, height);
  if (picture instanceof ImageBitmap) picture.close();

  const content = await new Promise<Blob | null>((resolve) => {
    canvas.toBlob(resolve, 'image/jpeg', quality);
  });
  const isSmallJpeg = scale === 1 && file.type === 'image/jpeg';
  if (!content || (isSmallJpeg && content.size >= file.size)) return file;
  return new File([content], jpegName(file.name), { type: 'image/jpeg' });
}

export function fittedSize({ width, height }: { width: number; height: number }) {
  const scale = Math.min(1, maxSide / Math.max(width, height));
  const fitted = (side: number) => Math.max(1, Math.round(side * scale));
  return { width: fitted(width), height: fitted(height), scale };
}

/** Replaces the extension of a file name: "IMG_2041.PNG" → "IMG_2041.jpg". */
export function jpegName(fileName: string): string {
  return `${fileName.replace(/\.[^.]*$/, '') || 'foto'}.jpg`;
}

/** Decodes a photo and rotates it as its metadata says. */
async function decode(file: File): Promise<ImageBitmap | HTMLImageElement> {
  try {
    return await createImageBitmap(file, { imageOrientation: 'from-image' });
  } catch {
    // Some browsers support certain formats, or the rotation, only in image elements.
    return loadImage(file);
  }
}

async function loadImage(file: File): Promise<HTMLImageElement> {
  const url = URL.createObjectURL(file);
  const image = new Image();
  image.src = url;
  try {
    await image.decode();
    return image;
  } catch {
    throw new Error('Não conseguimos ler esta imagem. Tente uma foto em JPG ou PNG.');
  } finally {
    URL.revokeObjectURL(url);
  }
}
