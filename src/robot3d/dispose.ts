import { Texture, type Mesh, type Object3D } from 'three'

/** Frees what the graphics card holds for an object. Whatever else draws the same parts loads them anew. */
export function dispose(root: Object3D) {
  root.traverse((object) => {
    const { geometry, material } = object as Partial<Mesh>
    geometry?.dispose()
    for (const paint of [material ?? []].flat()) {
      for (const value of Object.values(paint)) if (value instanceof Texture) value.dispose()
      paint.dispose()
    }
  })
  root.clear()
}
