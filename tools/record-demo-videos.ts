// Films drawings of the demo's news, so that posts have real videos to play. It takes the browser
// named by CHROME_BIN: `node tools/record-demo-videos.ts`.
import { mkdirSync, writeFileSync } from 'node:fs';

import { chromium } from '@playwright/test';

import { drawPicture, type Scene } from '../demo/news/story/pictures.ts';

/**
 * Three scenes of two seconds each make a video of six seconds.
 */
const VIDEOS: Readonly<Record<string, readonly Scene[]>> = {
  ausflug: ['lake', 'bike', 'party'],
  lager: ['parcels', 'sign', 'desk'],
  werkstatt: ['tools', 'shop', 'bike'],
};

/**
 * Relative to this module, so the working directory doesn't matter.
 */
const folder = new URL('../demo/news/story/videos/', import.meta.url).pathname;
mkdirSync(folder, { recursive: true });
const browser = await chromium.launch({ executablePath: process.env.CHROME_BIN });
const page = await browser.newPage();
for (const [name, scenes] of Object.entries(VIDEOS)) {
  const pictures = scenes.map((scene, index) => drawPicture(scene, index));
  // The function is sent to the page as source, so it can use nothing from this module but its
  // argument. The video comes back as base64, since the result has to pass as JSON.
  const video = await page.evaluate(film, pictures);
  writeFileSync(`${folder}${name}.mp4`, Buffer.from(video, 'base64'));
  // Four characters of base64 stand for three bytes: 400,000 characters are about 293 kB.
  console.log(`${name}.mp4`, `${Math.round((video.length * 0.75) / 1024)} kB`);
}
await browser.close();

/** Runs in the page: shows each picture for two seconds, coming slowly nearer. */
async function film(pictures: readonly string[]): Promise<string> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  const images = await Promise.all(
    pictures.map(async (picture) => {
      const image = new Image();
      image.src = `data:image/svg+xml,${encodeURIComponent(picture)}`;
      // Decoded before the recording starts, so that no time of the film passes without a picture.
      await image.decode();
      return image;
    }),
  );
  const recorder = new MediaRecorder(canvas.captureStream(25), {
    mimeType: 'video/mp4;codecs=avc1.42E01E',
    videoBitsPerSecond: 300_000,
  });
  // Started without a time slice, the recorder hands over its data in one piece after it is
  // stopped.
  const recorded = new Promise<Blob>((resolve) => {
    recorder.ondataavailable = ({ data }) => resolve(data);
  });
  recorder.start();
  const start = performance.now();
  for (let time = 0; time < images.length * 2; time = (performance.now() - start) / 1000) {
    // At 3 s the second picture is halfway, with a zoom of 1.083. It is drawn 693 px wide from -27
    // px, so its middle stays in the middle of the canvas.
    const zoom = 1 + (time % 2) / 12;
    const image = images[Math.floor(time / 2)] as HTMLImageElement;
    context.drawImage(image, 320 - 320 * zoom, 180 - 180 * zoom, 640 * zoom, 360 * zoom);
    await new Promise(requestAnimationFrame);
  }
  recorder.stop();
  const bytes = new Uint8Array(await (await recorded).arrayBuffer());
  // btoa takes a string in which each character stands for one byte.
  return btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
}
