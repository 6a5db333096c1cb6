/** A JPEG whose left half is red and whose right half is blue. */
export async function samplePhoto(name: string, width = 1000, height = 500): Promise<File> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
  context.fillStyle = '#f00';
  context.fillRect(0, 0, width, height);
  context.fillStyle = '#00f';
  context.fillRect(width / 2, 0, width, height);
  const type = 'image/jpeg';
  return new File([await canvas.convertToBlob({ type })], name, { type });
}

/** The same pixels with the note of a camera that was held upright: red is then on top. */
export function heldUpright(photo: File): File {
  const header = 'ffe1 0022 457869660000 4d4d002a00000008';
  const orientation = '0001 0112 0003 00000001 00060000 00000000';
  const bytes = `${header}${orientation}`.match(/\w\w/g) ?? [];
  const exif = Uint8Array.from(bytes, (byte) => parseInt(byte, 16));
  return new File([photo.slice(0, 2), exif, photo.slice(2)], photo.name, { type: photo.type });
}

/** The size of a picture, and the colours at its top right and its bottom left. */
export async function examine(picture: Blob | string) {
  const blob = typeof picture === 'string' ? await (await fetch(picture)).blob() : picture;
  const bitmap = await createImageBitmap(blob);
  const { width, height } = bitmap;
  const context = new OffscreenCanvas(width, height).getContext('2d');
  context?.drawImage(bitmap, 0, 0);
  const colorAt = (x: number, y: number) =>
    (context?.getImageData(x, y, 1, 1).data[0] ?? 0) > 128 ? 'red' : 'blue';
  return { width, height, top: colorAt(width - 3, 2), bottom: colorAt(2, height - 3) };
}

/** A WAV file with a tone that swells and fades like speech. */
export function sampleVoice(seconds: number): Blob {
  const rate = 8000;
  const samples = Int16Array.from(
    { length: seconds * rate },
    (_, index) => 24_000 * Math.sin(index / 4) * Math.sin(index / 1900) * Math.sin(index / 7000),
  );
  const numbers = (...values: number[]) => Uint32Array.from(values);
  const format = numbers(16, 0x1_0001, rate, rate * 2, 0x10_0002);
  const size = samples.byteLength;
  return new Blob(
    ['RIFF', numbers(36 + size), 'WAVEfmt ', format, 'data', numbers(size), samples],
    { type: 'audio/wav' },
  );
}

export function transferOf(files: readonly File[]): DataTransfer {
  const transfer = new DataTransfer();
  files.forEach((file) => transfer.items.add(file));
  return transfer;
}

/** Chooses the files in the entry of that id of the attachment bar on the page. */
export function chooseFiles(id: string, files: readonly File[]): HTMLInputElement {
  const chooser = document.querySelector(
    `input[id$="attachements_file_${id}"]`,
  ) as HTMLInputElement;
  chooser.files = transferOf(files).files;
  chooser.dispatchEvent(new Event('change'));
  return chooser;
}
