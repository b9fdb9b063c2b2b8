/*
 * Times a fresh, unseen start of the application up to the first picture of its page, stopping it
 * after each run; the target allows half as much again as the floor.
 */
import { runApplication } from '../shell/runApplication.ts';
import { firstPicture, type Measure, repeat } from './measure.ts';

export const measure: Measure = async ({ pages, floors }) => [
  {
    name: 'The window appears',
    times: await repeat(8, async () => {
      const started = Date.now();
      const application = await runApplication({ pages, unseen: true });
      const time = (await firstPicture(await application.page())) - started;
      await application.stop();
      return time;
    }),
    floor: floors.window,
    target: 1.5 * floors.window,
  },
];
