/*
 * Stands for images by their path alone: no pixels are read, resizing returns the same object, and
 * emptiness is checked on the disk at each call.
 */
import { existsSync } from 'node:fs'
import type { NativeImage } from 'electron'
import type { StandsFor } from './stands-for.ts'

class Image implements StandsFor<NativeImage> {
  constructor(readonly path: string) {}
  isEmpty = () => !existsSync(this.path)
  setTemplateImage = () => {}
  resize = () => this
  getSize = () => ({ width: 16, height: 16 })
}

export const nativeImage = {
  createEmpty: () => new Image(''),
  createFromPath: (path: string) => new Image(path),
}
