-- The scenes of ../main.cpp, drawn with LÖVE: love bench/drawing/love SCENE FONT.ttf
local frames, warmUp = 200, 30
local scene
local page, quads, big, small, texts
local frame, start = -warmUp, 0

function love.load(arguments)
  scene = arguments[1]
  local data = love.image.newImageData(264, 264)
  quads = {}
  for i = 0, 15 do
    local left, upper = i % 4 * 66 + 1, math.floor(i / 4) * 66 + 1
    for y = 0, 63 do
      for x = 0, 63 do
        local far = math.sqrt((x - 31.5) ^ 2 + (y - 31.5) ^ 2)
        data:setPixel(left + x, upper + y, 0.5, i / 15, 1, math.max(0, math.min(1, (32 - far) / 8)))
      end
    end
    quads[i] = love.graphics.newQuad(left, upper, 64, 64, 264, 264)
  end
  page = love.graphics.newImage(data)
  local file = io.open(arguments[2], "rb")
  local bytes = love.filesystem.newFileData(file:read("*a"), "font.ttf")
  file:close()
  big, small = love.graphics.newFont(bytes, 24), love.graphics.newFont(bytes, 18)
  texts = {}
  for i = 0, 999 do
    texts[i] = love.graphics.newText(i % 2 == 0 and big or small, "経験値 " .. math.floor(i / 2))
  end
end

local function sprites(count)
  for i = 0, count - 1 do
    love.graphics.draw(page, quads[i % 16], i * 37 % 540, i * 91 % 960, math.rad(i * 7 + frame * 3), 1, 1, 32, 32)
  end
end

local function rows(pitch, changing)
  love.graphics.setScissor(0, 0, 540, 960)
  for i = 0, 499 do
    local y = pitch * (i + 0.5)
    if y < 960 + pitch then -- only the visible rows, as a normal list does
      love.graphics.setColor(0.25, 0.38, 0.5)
      love.graphics.rectangle("fill", 20, y - pitch * 0.45, 500, pitch * 0.9)
      love.graphics.setColor(1, 1, 1)
      love.graphics.draw(page, quads[i % 16], 28, y - 32)
      for line = 0, 1 do
        local top = y + (line == 0 and -30 or 9)
        if changing then
          love.graphics.setFont(line == 0 and big or small)
          love.graphics.print("経験値 " .. (frame * 7 + i * 2 + line), 120, top)
        else
          love.graphics.draw(texts[i * 2 + line], 120, top)
        end
      end
    end
  end
  love.graphics.setScissor()
end

function love.draw()
  if frame == 0 then start = love.timer.getTime() end
  if frame == frames then
    print(string.format("%.2f", (love.timer.getTime() - start) * 1000 / frames))
    love.event.quit()
    return
  end
  if scene == "sprites1000" then sprites(1000)
  elseif scene == "sprites5000" then sprites(5000)
  elseif scene == "list-changing" then rows(88, true)
  elseif scene == "list-still" then rows(88, false)
  elseif scene == "dense-changing" then rows(1.92, true)
  elseif scene == "dense-still" then rows(1.92, false) end
  frame = frame + 1
end

-- Runs without pauses: the default love.run sleeps a millisecond after each frame.
function love.run()
  love.load(love.arg.parseGameArguments(arg))
  return function()
    love.event.pump()
    for name, code in love.event.poll() do
      if name == "quit" then return code or 0 end
    end
    love.graphics.origin()
    love.graphics.clear(0, 0, 0)
    love.draw()
    love.graphics.present()
  end
end
