/** Waits until a connection knows all its ways: between two windows of one machine these are few and there at once. */
export async function gathered(connection: RTCPeerConnection): Promise<string> {
  while (connection.iceGatheringState !== 'complete') {
    await new Promise(changed => connection.addEventListener('icegatheringstatechange', changed, { once: true }));
  }
  return connection.localDescription?.sdp ?? '';
}
