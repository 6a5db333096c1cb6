/** The width of a canvas in pixels, unless another is set. */
const COLUMNS = 300;

/** The lowest and the highest sample of each column; columns beyond the last sample are left out. */
export type Waveform = readonly (readonly [number, number])[];

export function waveformOf(samples: Float32Array): Waveform {
  const stretch = Math.ceil(samples.length / COLUMNS);
  const columns: [number, number][] = [];
  for (let start = 0; start < samples.length; start += stretch) {
    const end = Math.min(start + stretch, samples.length);
    let lowest = 1;
    let highest = -1;
    for (let index = start; index < end; index++) {
      const sample = samples[index] ?? 0;
      lowest = Math.min(lowest, sample);
      highest = Math.max(highest, sample);
    }
    columns.push([lowest, highest]);
  }
  return columns;
}

/** `played` runs from 0 to 1; at both ends there is no playhead. */
export function drawWaveform(
  context: CanvasRenderingContext2D,
  waveform: Waveform,
  played: number,
): void {
  const { width, height } = context.canvas;
  context.clearRect(0, 0, width, height);
  context.strokeStyle = 'grey';
  context.beginPath();
  waveform.forEach(([lowest, highest], x) => {
    context.lineTo(x, ((1 + lowest) * height) / 2);
    context.lineTo(x, ((1 + highest) * height) / 2);
  });
  context.stroke();
  if (played > 0 && played < 1) {
    context.fillStyle = '#1f2326';
    context.fillRect(played * width - 1, 0, 3, height);
  }
}
