import { Pipe, PipeTransform } from '@angular/core';

import { describeFile } from '@shell/widgets/text/describe-file';

/** A number of bytes in whole KB, or in MB with two decimals. */
@Pipe({ name: 'bytesout' })
export class BytesOutPipe implements PipeTransform {
  transform(bytes: number | null | undefined): string {
    return describeFile({ size_bytes: bytes ?? 0 });
  }
}
