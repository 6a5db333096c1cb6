// Makes photos of the drawings in the demo's news, since phones send photos. It takes the browser named by
// CHROME_BIN: `node tools/take-demo-photos.ts`.
import { mkdirSync, writeFileSync } from 'node:fs';

import { chromium } from '@playwright/test';

import { drawPicture, PHOTOS_OF_A_SCENE, SCENE_NAMES } from '../demo/news/story/pictures.ts';

const folder = new URL('../demo/news/story/photos/', import.meta.url).pathname;
mkdirSync(folder, { recursive: true });
const browser = await chromium.launch({ executablePath: process.env.CHROME_BIN });
const page = await browser.newPage();
for (const scene of SCENE_NAMES) {
  for (let number = 0; number < PHOTOS_OF_A_SCENE; number++) {
    const photo = await page.evaluate(take, drawPicture(scene, number));
    writeFileSync(`${folder}${scene}-${number}.webp`, Buffer.from(photo, 'base64'));
  }
}
await browser.close();

/** Runs in the page. */
async function take(drawing: string): Promise<string> {
  const image = new Image();
  image.src = `data:image/svg+xml,${encodeURIComponent(drawing)}`;
  await image.decode();
  const canvas = Object.assign(document.createElement('canvas'), { width: 1280, height: 720 });
  canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL('image/webp', 0.6).split(',')[1] ?? '';
}
