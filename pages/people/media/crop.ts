export interface PictureSize {
  readonly width: number;
  readonly height: number;
}

/** What of a picture shows in its frame. */
export interface ProfileMediaCrop {
  /** 1 to 3. */
  readonly zoom: number;
  /** In quarter turns: 0, 90, 180 or 270. */
  readonly rotation: number;
  /** How far the picture is moved to the right and down, in percent of how far it can be: -100 to 100. */
  readonly offsetX: number;
  readonly offsetY: number;
}

export const wholePicture: ProfileMediaCrop = { zoom: 1, rotation: 0, offsetX: 0, offsetY: 0 };

/** The size of a picture once it is turned. */
export const turnedSize = ({ width, height }: PictureSize, { rotation }: Pick<ProfileMediaCrop, 'rotation'>) =>
  rotation % 180 ? { width: height, height: width } : { width, height };

/** The part of the turned picture that shows. It always fills the frame. */
export function cropRect(source: PictureSize, frame: PictureSize, crop: ProfileMediaCrop) {
  const turned = turnedSize(source, crop);
  const scale = Math.max(frame.width / turned.width, frame.height / turned.height) * crop.zoom;
  const [width, height] = [frame.width / scale, frame.height / scale];
  const begin = (room: number, offset: number) => (room / 2) * (1 - offset / 100);
  return {
    x: begin(turned.width - width, crop.offsetX),
    y: begin(turned.height - height, crop.offsetY),
    width,
    height,
  };
}

/** Where the whole picture lies so that this part fills the frame: its middle and its size, in parts of the frame's. */
export function placeInFrame(source: PictureSize, frame: PictureSize, crop: ProfileMediaCrop) {
  const part = cropRect(source, frame, crop);
  const turned = turnedSize(source, crop);
  return {
    x: (turned.width / 2 - part.x) / part.width,
    y: (turned.height / 2 - part.y) / part.height,
    width: source.width / part.width,
    height: source.height / part.height,
  };
}

/** The crop after somebody has drawn the picture this far, in parts of the frame's size. */
export function moveCrop(source: PictureSize, frame: PictureSize, crop: ProfileMediaCrop, x: number, y: number) {
  const part = cropRect(source, frame, crop);
  const turned = turnedSize(source, crop);
  const move = (offset: number, way: number, room: number) =>
    room > 0 ? Math.max(-100, Math.min(100, offset + (200 * way) / room)) : offset;
  return {
    ...crop,
    offsetX: move(crop.offsetX, x, turned.width / part.width - 1),
    offsetY: move(crop.offsetY, y, turned.height / part.height - 1),
  };
}
