import { useCallback } from 'react';
import { LiveVideo } from './LiveVideo.tsx';

interface CameraPictureProps {
  stream: MediaStream;
  label: string;
  isMirrored?: boolean;
}

/** What somebody shows of themselves. */
export function CameraPicture({ stream, ...rest }: CameraPictureProps) {
  const attach = useCallback(
    (video: HTMLVideoElement) => {
      video.srcObject = stream;
      return () => {
        video.srcObject = null;
      };
    },
    [stream],
  );
  return <LiveVideo attach={attach} {...rest} />;
}
