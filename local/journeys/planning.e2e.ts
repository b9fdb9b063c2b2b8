import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { chromium } from 'playwright-core';
import { expect, test } from 'vitest';
import { findChromium } from '../shell/findChromium.ts';
import { journey } from './journey.ts';

const { dora } = await journey({ people: ['dora'] });

async function openPlan() {
  await dora.page.getByRole('button', { name: 'Operations center' }).click();
  await dora.page.getByRole('button', { name: 'Program planning' }).click();
}

test('an operator plans in the application, and hands the plan to somebody who only has a browser', async () => {
  await openPlan();
  await dora.page.getByRole('button', { name: 'Settle who gets Live Now' }).click();
  await dora.page.getByRole('button', { name: 'Edit plan record' }).click();
  await dora.page.getByLabel('Owner').fill('Dora');
  await dora.page.getByRole('button', { name: 'Save local plan' }).click();
  await dora.restart();
  await openPlan();
  await dora.page.getByRole('button', { name: /Settle who gets Live Now.*Dora/ }).waitFor();

  await dora.page.getByRole('button', { name: 'Review sources' }).click();
  // The window keeps its downloads to itself, so the file is read where it is handed over.
  const handedOver = dora.page.evaluate(
    () =>
      new Promise<string>(done => {
        const create = URL.createObjectURL;
        URL.createObjectURL = file => {
          void (file as Blob).text().then(done);
          URL.createObjectURL = create;
          return create(file);
        };
      }),
  );
  await dora.page.getByRole('button', { name: 'Save plan file' }).click();
  const buffer = Buffer.from(await handedOver);

  const browser = await chromium.launch({ executablePath: findChromium(), args: ['--no-sandbox'] });
  try {
    const page = await browser.newPage({ locale: 'de-AT' });
    await page.goto(`${pathToFileURL(resolve('dist/ops-center/index.html'))}#sources`);
    await page
      .getByLabel('Plandatei öffnen')
      .setInputFiles({ name: 'plan.json', mimeType: 'application/json', buffer });
    await page.getByRole('button', { name: 'Plan ersetzen' }).click();
    await page.reload();
    await page.getByRole('button', { name: 'Überblick' }).click();
    await page.getByRole('button', { name: /Festlegen, wer Live Now bekommt.*Dora/ }).waitFor();
    expect(await page.title()).toBe('Operationsplan · Corvela');

    await page.getByRole('searchbox').fill('Live Now');
    const found = page.locator('.planning-found');
    const shinesThrough = 'rgba(0, 0, 0, 0)';
    expect(await found.evaluate(list => getComputedStyle(list).backgroundColor)).not.toBe(shinesThrough);
  } finally {
    await browser.close();
  }
});
