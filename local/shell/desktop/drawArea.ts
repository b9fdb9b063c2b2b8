// The project of the tools reads this file too.
/// <reference lib="dom" />

import type { NativeImage, Rectangle, Size } from 'electron';
import { app } from '../application/app.ts';
import { openWindows } from '../windows/openWindows.ts';
import { nativeImage } from './nativeImage.ts';

interface Picture extends Rectangle {
  url: string;
}

/** Runs in Chromium's hidden first page. */
async function draw(area: Rectangle, pictures: Picture[], width: number, height: number): Promise<string> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d') as CanvasRenderingContext2D;
  context.fillStyle = 'slategray';
  context.fillRect(0, 0, width, height);
  context.scale(width / area.width, height / area.height);
  for (const picture of pictures) {
    const image = Object.assign(new Image(), { src: picture.url });
    await image.decode();
    context.drawImage(image, picture.x - area.x, picture.y - area.y, picture.width, picture.height);
  }
  return canvas.toDataURL();
}

/** A small picture of what a person sees in a part of the desktop, without the windows that are protected from capture. */
export async function drawArea(area: Rectangle, most: Size): Promise<NativeImage> {
  const scale = Math.min(most.width / area.width, most.height / area.height);
  if (!app.chromium || scale === 0) return nativeImage.createEmpty();
  const shown = [...openWindows].filter(
    window => window.isVisible() && !window.isMinimized() && !window.looks.contentProtection,
  );
  const pictures = await Promise.all(
    shown.map(async window => ({ ...window.getBounds(), url: (await window.webContents.capturePage()).toDataURL() })),
  );
  const size = [Math.round(area.width * scale), Math.round(area.height * scale)];
  const parameters = [area, pictures, ...size].map(each => JSON.stringify(each)).join();
  return nativeImage.createFromDataURL(String(await app.chromium.evaluate(`(${draw})(${parameters})`)));
}
