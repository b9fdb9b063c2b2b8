/** After a forced reload a page has no service worker, and would wait for one for ever. */
const patience = 2_000;

/** Pictures and films don't go through the page's `fetch`: a service worker takes them, and this page passes them on. */
export async function answerPictures(world: MessagePort): Promise<void> {
  const { serviceWorker } = navigator;
  serviceWorker.addEventListener('message', ({ data, ports }) => world.postMessage(data, [...ports]));
  serviceWorker.startMessages();
  const isThere = new Promise(resolve => serviceWorker.addEventListener('controllerchange', resolve, { once: true }));
  await serviceWorker.register('./demoPictures.js');
  if (!serviceWorker.controller) await Promise.race([isThere, new Promise(resolve => setTimeout(resolve, patience))]);
}
