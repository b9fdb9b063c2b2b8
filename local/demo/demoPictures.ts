/// <reference lib="webworker" />
import type { Answer, Question } from './question.ts';

const worker = globalThis as unknown as ServiceWorkerGlobalScope;

worker.addEventListener('install', () => void worker.skipWaiting());
worker.addEventListener('activate', event => event.waitUntil(worker.clients.claim()));
worker.addEventListener('fetch', event => {
  if (event.request.url.startsWith(import.meta.env.VITE_SUPABASE_URL)) event.respondWith(askPage(event));
});

/** The page that wants to show something knows the way to the world. */
async function askPage({ clientId, request: { url, method, headers } }: FetchEvent): Promise<Response> {
  const page = await worker.clients.get(clientId);
  if (!page) return Response.error();
  const { port1, port2 } = new MessageChannel();
  const answer = new Promise<Answer>(resolve => {
    port1.onmessage = ({ data }) => resolve(data);
  });
  const question: Question = { about: 'address', url, method, headers: [...headers], body: null };
  page.postMessage(question, [port2]);
  return new Response(...(await answer));
}
