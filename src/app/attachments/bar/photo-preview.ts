const PREVIEW_WIDTH = 385;

/** A small, upright copy of a photo as a PNG data URL; null when the file can't be decoded. */
export async function photoPreview(file: Blob): Promise<string | null> {
  try {
    const { naturalWidth, naturalHeight } = await measure(file);
    const canvas = document.createElement('canvas');
    canvas.width = PREVIEW_WIDTH;
    canvas.height = Math.max(1, Math.trunc((naturalHeight * PREVIEW_WIDTH) / naturalWidth));
    // Decoded beside the page's thread. Twice the size, because the last halving smooths it.
    const bitmap = await createImageBitmap(file, {
      resizeWidth: canvas.width * 2,
      resizeHeight: canvas.height * 2,
      resizeQuality: 'high',
    });
    canvas.getContext('2d')?.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
    bitmap.close();
    return canvas.toDataURL('image/png');
  } catch {
    return null;
  }
}

/** An image that is never shown knows its size without holding its pixels. */
function measure(file: Blob): Promise<HTMLImageElement> {
  const address = URL.createObjectURL(file);
  return new Promise<HTMLImageElement>((resolve, reject) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = reject;
    image.src = address;
  }).finally(() => URL.revokeObjectURL(address));
}
