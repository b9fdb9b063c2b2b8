import { useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { gathered } from './gathered.ts';

type Streams = ReadonlyMap<string, MediaStream>;

/** Receives moving pictures from the main window, by their ids. `receive` has to stay the same function. */
export function usePictures(
  ids: readonly string[],
  receive: (ids: string[], offer: string) => Promise<ServiceResult<string>>,
): Streams {
  const [streams, setStreams] = useState<Streams>(new Map());
  // As one text, which stays the same while others speak.
  const wanted = ids.join(' ');
  useEffect(() => {
    if (!wanted) return;
    const connection = new RTCPeerConnection();
    void connect(connection, wanted.split(' '), receive).then(received => received && setStreams(received));
    return () => connection.close();
  }, [wanted, receive]);
  return streams;
}

async function connect(
  connection: RTCPeerConnection,
  ids: string[],
  receive: Parameters<typeof usePictures>[1],
): Promise<Streams | undefined> {
  const pictures = ids.map(id => [id, connection.addTransceiver('video', { direction: 'recvonly' })] as const);
  await connection.setLocalDescription();
  const answer = await receive(ids, await gathered(connection));
  // The window may want others by now.
  if (!answer.ok || connection.signalingState === 'closed') return undefined;
  await connection.setRemoteDescription({ type: 'answer', sdp: answer.data });
  return new Map(pictures.map(([id, { receiver }]) => [id, new MediaStream([receiver.track])]));
}
