import { createHash, X509Certificate } from 'node:crypto';
import { createSocket, type RemoteInfo } from 'node:dgram';
import { once } from 'node:events';
import { CipherContext } from 'werift';
import { answerBinding, readBindingRequest } from './stun.ts';

/** What the port knows of a client. */
export interface Peer {
  /** The client has proven itself from this address. `isChosen` means that it wants to be answered there. */
  reach(from: RemoteInfo, isChosen: boolean): void;
  receive(packet: Buffer): void;
}

export type MediaPort = Awaited<ReturnType<typeof openMediaPort>>;

const bufferSize = 4 * 1024 * 1024;
/** ECDSA with SHA-256 on the curve P-256, as TLS numbers them. */
const signature = { signature: 3, hash: 4 } as const;
const curve = 23;

/** The one UDP port over which all media of all clients goes. Clients find it by themselves: they alone look for ways. */
export async function openMediaPort(address: string) {
  const socket = createSocket({ type: 'udp4', recvBufferSize: bufferSize, sendBufferSize: bufferSize });
  socket.bind(0, address);
  await once(socket, 'listening');
  const { certPem, keyPem, signatureHash } = await CipherContext.createSelfSignedCertificateWithKey(signature, curve);
  const certificate = createHash('sha256').update(new X509Certificate(certPem).raw).digest('hex').toUpperCase();
  const byName = new Map<string, { peer: Peer; password: string }>();
  const byAddress = new Map<string, Peer>();
  let isCut = false;

  socket.on('message', (packet, from) => {
    if (isCut) return;
    const place = `${from.address} ${from.port}`;
    // Only requests for a way begin with such a small number.
    if (packet[0]! >= 4) return byAddress.get(place)?.receive(packet);
    const request = readBindingRequest(packet);
    const known = request && byName.get(request.localName);
    if (!known || !request.isSignedWith(known.password)) return;
    socket.send(answerBinding(packet, from, known.password), from.port, from.address);
    byAddress.set(place, known.peer);
    known.peer.reach(from, request.isChosen);
  });

  return {
    keys: { cert: certPem, key: keyPem, signatureHash },
    fingerprint: certificate.match(/../g)!.join(':'),
    candidate: `1 1 udp 2130706431 ${address} ${socket.address().port} typ host`,
    /** From now on a client that knows name and password reaches this peer. */
    admit: (name: string, password: string, peer: Peer) => void byName.set(name, { peer, password }),
    forget(peer: Peer) {
      for (const [name, known] of byName) if (known.peer === peer) byName.delete(name);
      for (const [place, known] of byAddress) if (known === peer) byAddress.delete(place);
    },
    send(packet: Buffer, { port, address }: RemoteInfo) {
      if (!isCut) socket.send(packet, port, address);
    },
    /** Nothing comes through, as if a cable were out. */
    cut(isNowCut: boolean) {
      isCut = isNowCut;
    },
    close: () => socket.close(),
  };
}
